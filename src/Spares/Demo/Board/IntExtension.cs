namespace KivoChess.Demo;

/// <summary>Returns the indices of squares on a mirrored board.</summary>
public static class IntExtension
{
    /// <summary>Mirrors the row: A1 becomes A8.</summary>
    public static int ComputeFlippedVerticalSquareIndex(this int index) => (63 - index) / 8 * 8 + 7 - (63 - index) % 8;

    /// <summary>Mirrors the column: A1 becomes H1.</summary>
    public static int ComputeFlippedHorizontalSquareIndex(this int index) => index / 8 * 8 + 7 - index % 8;
}
