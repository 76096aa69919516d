using KivoChess.Chess;

namespace KivoChess.Board;

public static class ChessPieceTypeExtension
{
    /// <summary>Whether the left piece counts for less. Beside the king only pawns and minor pieces do.</summary>
    public static bool Compare(this ChessPieceType left, ChessPieceType right) =>
        right == ChessPieceType.King ? left <= ChessPieceType.Bishop : left < right;
}
