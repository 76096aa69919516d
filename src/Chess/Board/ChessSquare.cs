namespace KivoChess.Chess;

/// <summary>
/// The 64 squares, row by row from A1. The number of a square is also its bit in a <see cref="ChessBitBoard"/>.
/// </summary>
public enum ChessSquare
{
    A1,
    B1,
    C1,
    D1,
    E1,
    F1,
    G1,
    H1,
    A2,
    B2,
    C2,
    D2,
    E2,
    F2,
    G2,
    H2,
    A3,
    B3,
    C3,
    D3,
    E3,
    F3,
    G3,
    H3,
    A4,
    B4,
    C4,
    D4,
    E4,
    F4,
    G4,
    H4,
    A5,
    B5,
    C5,
    D5,
    E5,
    F5,
    G5,
    H5,
    A6,
    B6,
    C6,
    D6,
    E6,
    F6,
    G6,
    H6,
    A7,
    B7,
    C7,
    D7,
    E7,
    F7,
    G7,
    H7,
    A8,
    B8,
    C8,
    D8,
    E8,
    F8,
    G8,
    H8,
}

public static class ChessSquareExtensions
{
    private static readonly string[] _names =
    [
        .. from row in "12345678" from column in "abcdefgh" select $"{column}{row}",
    ];

    extension(ChessSquare square)
    {
        public ChessColumn Column => (ChessColumn)((int)square % 8 + 1);
        public ChessRow Row => (ChessRow)((int)square / 8 + 1);

        /// <summary>Colour of the square itself. For example, A1 is black.</summary>
        public ChessColor Color => ((int)square / 8 + (int)square % 8) % 2 == 0 ? ChessColor.Black : ChessColor.White;

        /// <summary>Name of the square in notation, such as "e4". <c>ToString</c> returns "E4".</summary>
        public string Name => _names[(int)square];

        public static ChessSquare At(ChessColumn column, ChessRow row) =>
            (ChessSquare)((int)column - 1 + 8 * ((int)row - 1));

        /// <summary>Reads a square such as "e4" or "E4".</summary>
        public static ChessSquare Parse(ReadOnlySpan<char> text) =>
            text.Length == 2
            && char.ToUpperInvariant(text[0]) is >= 'A' and <= 'H' and var column
            && text[1] is >= '1' and <= '8'
                ? (ChessSquare)(column - 'A' + 8 * (text[1] - '1'))
                : throw new FormatException($"Attempt to initialize invalid chess square with string {text}");
    }
}
