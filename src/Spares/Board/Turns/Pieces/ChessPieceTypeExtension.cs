using KivoChess.Chess;

namespace KivoChess.Board;

public static class ChessPieceTypeExtension
{
    /// <summary>
    /// Returns whether the left piece is worth less. Compared with the king, only pawns and minor pieces are.
    /// </summary>
    public static bool Compare(this ChessPieceType left, ChessPieceType right) =>
        right == ChessPieceType.King ? left <= ChessPieceType.Bishop : left < right;
}
