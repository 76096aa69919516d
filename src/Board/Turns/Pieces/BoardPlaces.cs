using System.Numerics;
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Positions on the board. Its 64 tiles are centred on the world's origin.</summary>
public static class BoardPlaces
{
    public const float TileSize = 0.25f;

    public static Vector3 Centre(ChessSquare square) =>
        new(((int)square % 8 - 3.5f) * TileSize, ((int)square / 8 - 3.5f) * TileSize, 0);

    /// <summary>Returns the position of a piece, slightly above the middle of its tile.</summary>
    public static Vector3 ForPiece(ChessSquare square, ChessPieceType type) =>
        Centre(square) + new Vector3(0, type == ChessPieceType.Pawn ? 0.069f : 0.075f, 0);
}
