using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>Creates the 64 tiles and has the pictures of all pieces.</summary>
public sealed class InitializeChessTile : Component
{
    /// <summary>White pieces in this order: pawn, knight, bishop, rook, queen, king.</summary>
    [Authored]
    private Picture[] _white = [];

    /// <summary>Black pieces in this order: pawn, knight, bishop, rook, queen, king.</summary>
    [Authored]
    private Picture[] _black = [];

    public static ChessTile[] InitTiles() => [.. Enumerable.Range(0, 64).Select(static index => new ChessTile(index))];

    /// <summary>Sets the pieces of a position on their tiles, and removes the previous ones.</summary>
    public static void InitPieces(ChessBoard board, ChessTile[] tiles)
    {
        foreach (var tile in tiles)
            tile.Piece = board[tile.Square];
    }

    public Picture PictureOf(ChessPiece piece) => (piece.Color.IsWhite ? _white : _black)[(int)piece.Type];
}
