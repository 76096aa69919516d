using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The visible board, which holds and connects the parts of its template. <see cref="KivoChessGameGUI"/> uses
/// <see cref="Marks"/> and <see cref="PieceMaker"/>. The animations of the game screen use
/// <see cref="PieceMoveAnimator"/> and <see cref="PawnPromotionAnimator"/>.
/// </summary>
public sealed class BoardView : Component, IFrameHook
{
    private const float PhoneCornerRadius = 8;
    private const float TabletCornerRadius = 14;

    private KivoChessGameGUI _board = null!;
    private BoardTouch? _touch;

    [Authored]
    private KivoInitializeChessTile _maker = null!;

    [Authored]
    public CameraController Camera { get; private set; } = null!;

    [Authored]
    public PieceMoveAnimator PieceMoveAnimator { get; private set; } = null!;

    [Authored]
    public PawnPromotionAnimator PawnPromotionAnimator { get; private set; } = null!;

    [Authored]
    public BoardNotation Notation { get; private set; } = null!;

    [Authored]
    public SelectedTileShadowHandler SelectedTileShadow { get; private set; } = null!;

    [Authored]
    public HintMarks HintMarks { get; private set; } = null!;

    [Authored]
    public HintThinkingProvider Thinking { get; private set; } = null!;

    public IReadOnlyList<KivoChessTile> Tiles { get; private set; } = [];
    public TilesColorChanger Colors { get; private set; } = null!;
    public IPieceMaker PieceMaker => _maker;
    public BoardMarks Marks { get; private set; } = null!;

    /// <summary>Whether the tiles react to touches. Switched off while a window or tooltip covers the board.</summary>
    public bool TakesTouches
    {
        set
        {
            if (!value)
                CancelDrag();
            foreach (var tile in Tiles)
                tile.TakesTouches = value;
        }
    }

    /// <summary>Builds the board. Called once for each game scene, before the round is set up.</summary>
    public void Init(KivoChessGameGUI board)
    {
        _board = board;
        var aids = Service<HintVisualDataProvider>();
        var configs = Service<ConfigsHolder>();
        Tiles = _maker.InitTiles();
        Notation.Init(configs);
        HintMarks.Init();
        Colors = new(Tiles, Notation, configs);
        Colors.Paint();
        PieceMoveAnimator.Init(Colors, SelectedTileShadow, aids);
        Marks = new(this, aids, configs);

        var clicks = new BoardClicks(board, Camera);
        _touch = new(board, clicks, new(board, clicks, Marks));
        foreach (var tile in Tiles)
        {
            tile.Touched += _touch.Press;
            tile.Released += _touch.Release;
            tile.Hovered += _touch.Hover;
        }
        Camera.Fitted += OnFitted;
    }

    void IFrameHook.OnFrame() => _touch?.Update(World.Input.Pointer);

    /// <inheritdoc cref="BoardTouch.CancelDrag"/>
    public bool CancelDrag() => _touch?.CancelDrag() ?? false;

    /// <summary>
    /// Copies the tiles and pieces as they look now, for a window that shows a result. Returns their common parent
    /// node, which can be moved and scaled.
    /// </summary>
    public Node CopyBoard()
    {
        var root = new Node("PiecesCopyRoot");
        foreach (var tile in Tiles)
            tile.Copy(root).TakesTouches = false;
        foreach (var piece in _board.Pieces.Values.OrderBy(static piece => piece.SortingOrder))
        {
            var copy = piece.Copy(root);
            copy.SetSortingLayer(DrawLayer.UI);
            copy.SetSortingOrder(copy.SortingOrder + ChessConstants.PieceWinScreenAddedOrder);
        }
        return root;
    }

    /// <summary>Updates the notation and the rounded corners when the board has another size on the screen.</summary>
    private void OnFitted()
    {
        Notation.SetScale(Camera.TileScreenSize);
        var radius =
            (ScreenUtils.IsTablet ? TabletCornerRadius : PhoneCornerRadius)
            * BoardPlaces.TileSize
            / Camera.TileScreenSize;
        foreach (var tile in Tiles)
            tile.Radius = radius;
    }

    protected override void OnActivated() => World.Screen.Resized += OnResized;

    protected override void OnDeactivated() => World.Screen.Resized -= OnResized;

    protected override void OnDestroyed() => Marks?.Dispose();

    /// <summary>Returns a dragged piece, because the pointer is now over another part of the board.</summary>
    private void OnResized() => CancelDrag();
}
