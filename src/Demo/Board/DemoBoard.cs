using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// Draws the board as large as its box allows. It only knows the position and not the game, and passes the player's
/// input to the scene.
/// </summary>
public sealed partial class DemoBoard : Visual
{
    // In tiles: width of the frame, thickness of the board, and size of the whole board in the picture, from its middle
    // upwards and downwards.
    private const float FrameWidth = 0.42f;
    private const float Thickness = 0.34f;
    private const float Width = 10.88f;
    private const float ExtentAbove = 3.63f;
    private const float ExtentBelow = 4.42f;

    /// <summary>Height of the header above the board, in units.</summary>
    private const float HeaderHeight = 82;

    /// <summary>Free space below the board, in units.</summary>
    private const float Margin = 28;

    private const float SlideSeconds = 0.18f;
    private static readonly Color _frontColor = Color.Parse("#2B3D5B");

    [Authored]
    private Picture _light = null!;

    [Authored]
    private Picture _dark = null!;

    [Authored]
    private Picture _shadow = null!;

    private readonly ChessTile[] _tiles = InitializeChessTile.InitTiles();
    private readonly List<VisiblePiece> _visiblePieces = [];
    private readonly Picture _plain = Picture.FromPixels(1, 1, [255, 255, 255, 255]);
    private InitializeChessTile _pieceSet = null!;
    private ChessMove[] _animatedMoves = [];
    private float _slideRemaining; // part of their movement that sliding pieces still have to make, from 1 to 0
    private Tween? _slide;
    private int _changeCount; // increased for changes that no other field shows, so that the board is drawn again

    /// <summary>A piece to draw, with the position of its foot, and its tile.</summary>
    private readonly record struct VisiblePiece(ChessPiece Piece, Vector3 Place, ChessTile Tile);

    public IReadOnlyList<ChessTile> Tiles => _tiles;

    /// <summary>Move of a pawn that has reached its last row while the player chooses the new piece.</summary>
    public ChessMove? PendingPromotion
    {
        get;
        set => Set(ref field, value);
    }

    public BoardCamera Camera
    {
        get
        {
            var rect = Box.Rect;
            var room = rect.Height - HeaderHeight;
            var scale = MathF.Max(1, MathF.Min(rect.Width / Width, (room - Margin) / (ExtentAbove + ExtentBelow)));
            var spare = room - scale * (ExtentAbove + ExtentBelow);
            return new(new(rect.Center.X, rect.Top - HeaderHeight - spare / 2 - scale * ExtentAbove), scale);
        }
    }

    /// <summary>Shows a position. Pieces that have just been moved slide to their new tiles.</summary>
    public void Show(ChessBoard? board, params ChessMove[] moved)
    {
        _slide?.Finish();
        var held = _heldTile?.Piece;
        if (board is null)
            foreach (var tile in _tiles)
                tile.Piece = null;
        else
            InitializeChessTile.InitPieces(board, _tiles);
        if (_heldTile?.Piece != held)
            _heldTile = null; // the held piece has been captured or moved
        PendingPromotion = null;
        _animatedMoves = moved;
        if (moved.Length > 0)
            _slide = Tween.Value(1, 0, SlideSeconds, SetSlideRemaining).EndWith(this);
        Redraw();
    }

    /// <summary>Removes the tints of all tiles.</summary>
    public void ChangeTilesColorToOriginal()
    {
        foreach (var tile in _tiles)
            tile.Tint = null;
        Redraw();
    }

    public void Mark(ChessSquare square, Color tint)
    {
        _tiles[(int)square].Tint = tint;
        Redraw();
    }

    /// <summary>Tints the first and the last tile of a move, and removes all other tints.</summary>
    public void DisplayMovedTileInColor(ChessMove move, Color color)
    {
        ChangeTilesColorToOriginal();
        Mark(move.Start, color);
        Mark(move.End, color);
    }

    protected override void OnCreated()
    {
        TakesTouches = true;
        _pieceSet = Node.Get<InitializeChessTile>()
            ?? throw new InvalidOperationException($"{this} needs an InitializeChessTile on the same node");
    }

    protected override void OnDestroyed() => _plain.Dispose();

    protected override void Draw(in Pen pen)
    {
        var camera = Camera;
        DrawTable(pen, camera);
        foreach (var tile in _tiles)
            if (tile.Tint is { } tint)
                DrawQuad(pen, camera, _plain, tile.Place, 0.5f, TileTints.ToDisplayColor(tint, tile.IsDark));
        ListVisiblePieces();
        foreach (var (piece, place, _) in _visiblePieces)
            pen.Draw(_pieceSet.PictureOf(piece), PieceRect(camera, place), Color.White);
        if (_heldTile is { Piece: { } held } home)
            pen.Draw(_pieceSet.PictureOf(held), HeldPieceRect(camera, home), Color.White);
    }

    private void DrawTable(in Pen pen, in BoardCamera camera)
    {
        const float Edge = 4 + FrameWidth;
        var isDark = ThemeManager.ThemeName == "dark";
        DrawQuad(
            pen,
            camera,
            _shadow,
            new(0, -Thickness, 0.12f),
            Edge * 1.14f,
            isDark ? Color.Black.WithAlpha(0.9f) : Color.White.WithAlpha(0.32f)
        );
        Span<Vector2> front = // reaches a little under the surface, so that no bright line is visible between them
        [
            camera.Project(new(Edge, -Thickness, Edge)),
            camera.Project(new(Edge, 0, Edge - 0.05f)),
            camera.Project(new(-Edge, 0, Edge - 0.05f)),
            camera.Project(new(-Edge, -Thickness, Edge)),
        ];
        pen.Quad(_plain, front, _frontColor);
        DrawQuad(pen, camera, isDark ? _dark : _light, Vector3.Zero, Edge, Color.White);
    }

    private static void DrawQuad(
        in Pen pen,
        in BoardCamera camera,
        Picture picture,
        Vector3 middle,
        float reach,
        Color color
    )
    {
        Span<Vector2> corners =
        [
            camera.Project(middle + new Vector3(reach, 0, reach)),
            camera.Project(middle + new Vector3(reach, 0, -reach)),
            camera.Project(middle + new Vector3(-reach, 0, -reach)),
            camera.Project(middle + new Vector3(-reach, 0, reach)),
        ];
        pen.Quad(picture, corners, color);
    }

    /// <summary>Lists the pieces to draw, the farthest first, because nearer pieces cover those behind them.</summary>
    private void ListVisiblePieces()
    {
        _visiblePieces.Clear();
        foreach (var tile in _tiles)
            if (tile.Piece is { } piece && tile != _heldTile && PendingPromotion?.End != tile.Square)
                _visiblePieces.Add(new(piece, PositionOf(tile), tile));
        _visiblePieces.Sort(
            static (one, other) =>
                one.Place.Z != other.Place.Z
                    ? one.Place.Z.CompareTo(other.Place.Z)
                    : one.Tile.Index.CompareTo(other.Tile.Index)
        );
    }

    private Vector3 PositionOf(ChessTile tile)
    {
        if (PendingPromotion is { } step && step.Start == tile.Square)
            return _tiles[(int)step.End].Place;
        if (_slideRemaining > 0)
            foreach (var move in _animatedMoves)
                if (move.End == tile.Square)
                    return Vector3.Lerp(tile.Place, _tiles[(int)move.Start].Place, _slideRemaining);
        return tile.Place;
    }

    private void SetSlideRemaining(float way) => Set(ref _slideRemaining, way);

    private void Redraw() => Set(ref _changeCount, _changeCount + 1);
}
