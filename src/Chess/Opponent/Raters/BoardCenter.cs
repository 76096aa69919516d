namespace KivoChess.Chess;

/// <summary>How central the squares are: 4 on d4, less with the distance from it, and below 0 in the far corners.</summary>
internal static class BoardCenter
{
    private static readonly double[] _dominance = [.. Enum.GetValues<ChessSquare>().Select(square =>
        4 - (double)MathF.Sqrt(Squared(4 - (int)square.Row) + Squared(4 - (int)square.Column)))];

    public static double DominanceValueFor(ChessSquare square) => _dominance[(int)square];

    private static float Squared(int distance) => distance * distance;
}
