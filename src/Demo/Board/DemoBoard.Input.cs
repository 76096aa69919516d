using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>The hand on the board: it lifts the piece that it touches, and puts it onto the tile under the pointer.</summary>
public sealed partial class DemoBoard : IPress, IFrameHook
{
    // A piece as it stands before its tile, in tiles: the size of its picture, and its foot's place in it and on the board.
    private const float PieceSize = 1.34f, FootHeight = 0.1f, Forward = 0.2f;

    /// <summary>In units: a hand that only taps still moves this far.</summary>
    private const float MaxTapDistance = 8;

    /// <summary>How fast a lifted piece follows: the part of its way in a second.</summary>
    private const float FollowSpeed = 20;

    /// <summary>How much of its picture a piece fills: half the width, and up to where. In the order of the types.</summary>
    private const float PieceHalfWidth = 0.27f;
    private static readonly float[] _pieceHeights = [0.74f, 0.95f, 0.93f, 0.82f, 0.91f, 0.97f];

    private ChessTile? _heldTile;
    private Vector2 _heldPosition;      // the middle of the lifted piece

    /// <summary>A piece's head stands before the tile behind it, so a mere tap on it must not count as a way there.</summary>
    private bool _isCarried;

    /// <summary>Who plays on this board.</summary>
    public IBoardInputHandler? InputHandler { get; set; }

    internal ChessPiece? HeldPiece => _heldTile?.Piece;

    /// <summary>Where a pointer finds a tile, and where its piece: nearer ones may hide all but its head.</summary>
    internal Vector3 WorldPositionOf(ChessSquare square, bool ofPiece = false)
    {
        var (tile, camera) = (_tiles[(int)square], Camera);
        var at = camera.Project(tile.Place);
        if (ofPiece && tile.Piece is { } piece)
        {
            var rect = PieceRect(camera, tile.Place);
            at = new(rect.Center.X, rect.Bottom + rect.Height * (_pieceHeights[(int)piece.Type] - 0.06f));
        }
        return new(Vector2.Transform(at, Node.ToWorld), 0);
    }

    void IPress.OnPress(Pointer pointer)
    {
        if (InputHandler is not { IsInputEnabled: true }) return;
        var camera = Camera;
        var at = pointer.In(Box);
        if (TouchedTile(camera, at) is not { } tile) return;
        InputHandler.OnPressed(tile.Square);
        if (tile.Piece is null || !InputHandler.CanLiftPieces) return;
        (_heldPosition, _isCarried) = (PieceRect(camera, tile.Place).Center, false);
        Set(ref _heldTile, tile);
    }

    void IPress.OnRelease(Pointer pointer)
    {
        var from = _heldTile?.Square;
        _isCarried |= HasMovedAway(pointer);      // a quick hand is there before the next frame
        Set(ref _heldTile, null);
        if (InputHandler is not { IsInputEnabled: true }) return;
        InputHandler.OnReleased(from, _isCarried && !pointer.Lost ? TileAt(Camera, pointer.In(Box))?.Square : null);
    }

    void IFrameHook.OnFrame()
    {
        if (_heldTile is null) return;
        var pointer = World.Input.Pointer;
        _isCarried |= HasMovedAway(pointer);
        if (!_isCarried) return;
        // The tile under the pointer is the one that counts, so the piece is held low.
        var to = pointer.In(Box) + new Vector2(0, PieceRect(Camera, _heldTile.Place).Height * 0.2f);
        Set(ref _heldPosition, Vector2.Lerp(_heldPosition, to, Math.Clamp(World.Clock.Delta * FollowSpeed, 0, 1)));
    }

    private bool HasMovedAway(Pointer pointer) => Vector2.Distance(pointer.Position, pointer.PressedAt) > MaxTapDistance * World.Screen.Scale;

    /// <summary>The front-most piece whose body is touched, else the tile.</summary>
    private ChessTile? TouchedTile(in BoardCamera camera, Vector2 at)
    {
        ListVisiblePieces();
        for (var i = _visiblePieces.Count - 1; i >= 0; i--)
        {
            var (piece, place, tile) = _visiblePieces[i];
            var rect = PieceRect(camera, place);
            var (across, up) = ((at.X - rect.Center.X) / rect.Width, (at.Y - rect.Bottom) / rect.Height);
            if (MathF.Abs(across) < PieceHalfWidth && up > FootHeight - 0.03f && up < _pieceHeights[(int)piece.Type]) return tile;
        }
        return TileAt(camera, at);
    }

    private ChessTile? TileAt(in BoardCamera camera, Vector2 at)
    {
        var place = camera.ToBoard(at);
        var (column, row) = ((int)MathF.Floor(4 - place.X), (int)MathF.Floor(4 - place.Z));
        return column is >= 0 and < 8 && row is >= 0 and < 8 ? _tiles[row * 8 + column] : null;
    }

    private static Rect PieceRect(in BoardCamera camera, Vector3 place)
    {
        place.Z += Forward;
        var (foot, size) = (camera.Project(place), camera.ScaleAt(place) * PieceSize);
        return new(foot.X - size / 2, foot.Y - size * FootHeight, size, size);
    }

    /// <summary>In the hand a piece keeps the size that it has at home.</summary>
    private Rect HeldPieceRect(in BoardCamera camera, ChessTile home)
    {
        var size = PieceRect(camera, home.Place).Size;
        return new(_heldPosition.X - size.X / 2, _heldPosition.Y - size.Y / 2, size.X, size.Y);
    }
}
