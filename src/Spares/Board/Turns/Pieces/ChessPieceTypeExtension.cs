using KivoChess.Chess;

namespace KivoChess.Board;

public static class ChessPieceTypeExtension
{
    /// <summary>
    /// Returns whether the left piece is worth less than the right one. For a king on the right, this is true only for
    /// pawns, knights and bishops.
    /// </summary>
    public static bool Compare(this ChessPieceType left, ChessPieceType right) =>
        right == ChessPieceType.King ? left <= ChessPieceType.Bishop : left < right;
}
