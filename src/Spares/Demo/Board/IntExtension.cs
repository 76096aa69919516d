namespace KivoChess.Demo;

/// <summary>Square indices of a mirrored board.</summary>
public static class IntExtension
{
    /// <summary>The same column on the mirrored row: A1 becomes A8.</summary>
    public static int ComputeFlippedVerticalSquareIndex(this int index) => (63 - index) / 8 * 8 + 7 - (63 - index) % 8;

    /// <summary>The mirrored column on the same row: A1 becomes H1.</summary>
    public static int ComputeFlippedHorizontalSquareIndex(this int index) => index / 8 * 8 + 7 - index % 8;
}
