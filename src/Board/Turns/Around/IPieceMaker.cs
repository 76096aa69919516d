using System.Numerics;
using KivoChess.Chess;

namespace KivoChess.Game;

public interface IPieceMaker
{
    /// <summary>A new piece on the board.</summary>
    KivoChessPiece Make(ChessPiece piece, Vector3 position);
}
