using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>What stands on the table: 64 tiles, and a picture for every kind of piece.</summary>
public sealed class InitializeChessTile : Component
{
    /// <summary>Pawn, knight, bishop, rook, queen, king.</summary>
    [Authored] private Picture[] _white = [], _black = [];

    public static ChessTile[] InitTiles() => [.. Enumerable.Range(0, 64).Select(static index => new ChessTile(index))];

    /// <summary>Puts the pieces of a position on their tiles, and takes away what stood there.</summary>
    public static void InitPieces(ChessBoard board, ChessTile[] tiles)
    {
        foreach (var tile in tiles) tile.Piece = board[tile.Square];
    }

    public Picture PictureOf(ChessPiece piece) => (piece.Color.IsWhite ? _white : _black)[(int)piece.Type];
}
