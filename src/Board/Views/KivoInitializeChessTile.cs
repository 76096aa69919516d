/*
 * Copies the templates of tiles and pieces into two separate parent nodes. BoardView calls
 * InitTiles once while it builds the board, and exposes Make to other code as its PieceMaker.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Creates the tiles and pieces of the board.</summary>
public sealed class KivoInitializeChessTile : Component, IPieceMaker
{
    [Authored]
    private Asset<KivoChessTile> _tile;

    [Authored]
    private Asset<KivoChessPiece> _piece;

    [Authored]
    private Asset<KivoChessPiece> _pawn;

    [Authored]
    private Node _tiles = null!;

    [Authored]
    private Node _pieces = null!;

    /// <summary>Creates the tiles and returns them in the order from A1 to H8.</summary>
    public KivoChessTile[] InitTiles()
    {
        var tiles = new KivoChessTile[64];
        for (var square = ChessSquare.A1; square <= ChessSquare.H8; square++)
        {
            // The array position and Index both equal the square's number: BoardMarks finds a tile
            // by it, and BoardTouch casts Index back to a square.
            var tile = tiles[(int)square] = _tile.Value.Copy(_tiles);
            tile.Index = (int)square;
            tile.Node.Name = square.Name;
            tile.Node.Position = BoardPlaces.Centre(square);
        }
        return tiles;
    }

    public KivoChessPiece Make(ChessPiece piece, Vector3 position)
    {
        // Pawns have their own template, while all other pieces share one and differ by the
        // picture loaded below.
        var view = (piece.IsPawn ? _pawn : _piece).Value.Copy(_pieces);
        view.Picture = PiecePictures.Load(piece);
        view.Node.Name = piece.ToString();
        view.SetPosition(position);
        return view;
    }
}
