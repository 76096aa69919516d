using System.Numerics;
using KivoChess.Chess;

namespace KivoChess.Board;

public interface IPieceMaker
{
    /// <summary>Creates a piece on the board.</summary>
    KivoChessPiece Make(ChessPiece piece, Vector3 position);
}
