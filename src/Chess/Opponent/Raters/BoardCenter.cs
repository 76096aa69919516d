namespace KivoChess.Chess;

/// <summary>
/// Rates squares by their distance from the centre: 4 for D4, lower values farther away, and negative values in the far
/// corners.
/// </summary>
internal static class BoardCenter
{
    private static readonly double[] _dominance =
    [
        .. Enum.GetValues<ChessSquare>()
            .Select(square => 4 - (double)MathF.Sqrt(Squared(4 - (int)square.Row) + Squared(4 - (int)square.Column))),
    ];

    public static double DominanceValueFor(ChessSquare square) => _dominance[(int)square];

    private static float Squared(int distance) => distance * distance;
}
