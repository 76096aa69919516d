using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>
/// This part handles the pointer. It lifts the touched piece and drops it on the tile under the pointer.
/// </summary>
public sealed partial class DemoBoard : IPress, IFrameHook
{
    // Values for pieces, in tiles: size of the picture, height of the foot in the picture, and distance of the foot
    // from the middle of the tile.
    private const float PieceSize = 1.34f;
    private const float FootHeight = 0.1f;
    private const float FootOffset = 0.2f;

    /// <summary>Maximum distance that the pointer moves during a tap, in units.</summary>
    private const float MaxTapDistance = 8;

    /// <summary>
    /// Speed at which a lifted piece follows the pointer, per second and relative to the remaining distance.
    /// </summary>
    private const float FollowSpeed = 20;

    /// <summary>
    /// Half of the width that a piece covers in its picture, as a fraction of the picture's width. The covered height
    /// depends on the type of piece.
    /// </summary>
    private const float PieceHalfWidth = 0.27f;
    private static readonly float[] _pieceHeights = [0.74f, 0.95f, 0.93f, 0.82f, 0.91f, 0.97f];

    private ChessTile? _heldTile;
    private Vector2 _heldPosition; // middle of the lifted piece

    /// <summary>
    /// Whether the lifted piece was really moved. The head of a piece covers the tile behind it, so that a tap there
    /// must not count as a move.
    /// </summary>
    private bool _isDragged;

    /// <summary>Handler for the player's input on this board.</summary>
    public IBoardInputHandler? InputHandler { get; set; }

    internal ChessPiece? HeldPiece => _heldTile?.Piece;

    /// <summary>
    /// Returns the position at which a pointer touches a tile or its piece. For a piece this is the head, because
    /// nearer pieces can cover the rest.
    /// </summary>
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
        if (InputHandler is not { IsInputEnabled: true })
            return;
        var camera = Camera;
        var at = pointer.PositionIn(Box);
        if (TouchedPieceOrTile(camera, at) is not { } tile)
            return;
        InputHandler.OnPressed(tile.Square);
        if (tile.Piece is null || !InputHandler.CanLiftPieces)
            return;
        _heldPosition = PieceRect(camera, tile.Place).Center;
        _isDragged = false;
        Set(ref _heldTile, tile);
    }

    void IPress.OnRelease(Pointer pointer)
    {
        var from = _heldTile?.Square;
        _isDragged |= HasMovedAway(pointer); // checked here too, because a fast movement can end before the next frame
        Set(ref _heldTile, null);
        if (InputHandler is not { IsInputEnabled: true })
            return;
        InputHandler.OnReleased(
            from,
            _isDragged && !pointer.Lost ? TileAt(Camera, pointer.PositionIn(Box))?.Square : null
        );
    }

    void IFrameHook.OnFrame()
    {
        if (_heldTile is null)
            return;
        var pointer = World.Input.Pointer;
        _isDragged |= HasMovedAway(pointer);
        if (!_isDragged)
            return;
        // The piece is held near its foot, because the tile under the pointer is its destination.
        var to = pointer.PositionIn(Box) + new Vector2(0, PieceRect(Camera, _heldTile.Place).Height * 0.2f);
        Set(ref _heldPosition, Vector2.Lerp(_heldPosition, to, Math.Clamp(World.Clock.Delta * FollowSpeed, 0, 1)));
    }

    private bool HasMovedAway(Pointer pointer) =>
        Vector2.Distance(pointer.Position, pointer.PressPosition) > MaxTapDistance * World.Screen.Scale;

    /// <summary>Returns the tile of the front-most piece that is touched, or else the touched tile.</summary>
    private ChessTile? TouchedPieceOrTile(in BoardCamera camera, Vector2 at)
    {
        ListVisiblePieces();
        for (var i = _visiblePieces.Count - 1; i >= 0; i--)
        {
            var (piece, place, tile) = _visiblePieces[i];
            var rect = PieceRect(camera, place);
            var (across, up) = ((at.X - rect.Center.X) / rect.Width, (at.Y - rect.Bottom) / rect.Height);
            if (MathF.Abs(across) < PieceHalfWidth && up > FootHeight - 0.03f && up < _pieceHeights[(int)piece.Type])
                return tile;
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
        place.Z += FootOffset;
        var (foot, size) = (camera.Project(place), camera.ScaleAt(place) * PieceSize);
        return new(foot.X - size / 2, foot.Y - size * FootHeight, size, size);
    }

    /// <summary>Returns the area of the lifted piece. It keeps the size that it has on its own tile.</summary>
    private Rect HeldPieceRect(in BoardCamera camera, ChessTile home)
    {
        var size = PieceRect(camera, home.Place).Size;
        return new(_heldPosition.X - size.X / 2, _heldPosition.Y - size.Y / 2, size.X, size.Y);
    }
}
