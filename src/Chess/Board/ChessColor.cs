/*
 * Defines the two sides and converts them to and from the letters w and b.
 */
namespace KivoChess.Chess;

/// <summary>
/// The numbers must stay 0 and 1: ChessPiece stores them in its lowest bit and ChessBoard uses them
/// as array indices.
/// </summary>
public enum ChessColor
{
    White,
    Black,
}

public static class ChessColorExtensions
{
    extension(ChessColor color)
    {
        public bool IsWhite => color == ChessColor.White;
        public bool IsBlack => color == ChessColor.Black;
        public char Character => color.IsWhite ? 'w' : 'b';

        /// <summary>Name of the colour for texts: "white" or "black".</summary>
        public string Description => color.IsWhite ? "white" : "black";

        // XOR with 1 turns 0 into 1 and 1 into 0.
        public ChessColor Inverse() => color ^ ChessColor.Black;

        // Case matters: 'W' throws.
        public static ChessColor Parse(char character) =>
            character switch
            {
                'w' => ChessColor.White,
                'b' => ChessColor.Black,
                _ => throw new FormatException("Invalid ChessColor character provided during initialization"),
            };
    }
}
