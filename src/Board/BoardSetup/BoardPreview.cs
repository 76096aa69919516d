/*
 * Plays a fixed example position up to its last move and draws the board aids for it. Init has to
 * run first: it makes the tiles and pieces, computes the knight's hints and stores them in
 * _squares. After that, VisualizePreviewHints only draws the stored hints again, when the board
 * aids change between Subscribe and Unsubscribe or when the theme changes. The size hook scales
 * the board on its own and needs nothing from Init.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Shows a part of a board with a selected knight, drawn by the same code as in a game. The position has an example of
/// every board aid.
/// </summary>
public sealed class BoardPreview : Component, ISizeHook
{
    /// <summary>
    /// Black is to move here, so after the bishop goes from h3 to g4 it is White's turn, as
    /// HintSquaresProvider requires. The knight on e2 is then attacked by the bishop, can take the
    /// pawn on d4, and could take e6 or g6 next from f4.
    /// </summary>
    private const string FenBeforeLastMove = "6k1/8/4p1p1/1p2n3/3p4/3P3b/2P1N3/K7 b - - 0 1";
    private static readonly ChessMove _lastMove = new(ChessSquare.H3, ChessSquare.G4);
    private const ChessSquare Selected = ChessSquare.E2;

    // The visible part of the board goes from B2 to H5.
    private const int VisibleColumns = 7;
    private static readonly Vector3 _middle =
        (BoardPlaces.Centre(ChessSquare.B2) + BoardPlaces.Centre(ChessSquare.H5)) / 2;

    [Authored]
    private Node _board = null!;

    [Authored]
    private KivoInitializeChessTile _maker = null!;

    [Authored]
    private BoardNotation _notation = null!;

    [Authored]
    private SelectedTileShadowHandler _selection = null!;

    [Authored]
    private HintMarks _marks = null!;

    private HintVisualDataProvider _hintVisualDataProvider = null!;
    private TilesColorChanger _colors = null!;
    private HintSquaresVisualizer _hints = null!;
    private CurrentThreatsVisualizer _threats = null!;
    private SortingOrderHandler _sorting = null!;
    private IReadOnlyList<HintSquare> _squares = [];

    public void Init(HintVisualDataProvider hintVisualDataProvider)
    {
        _hintVisualDataProvider = hintVisualDataProvider;
        var configs = Service<ConfigsHolder>();
        var game = new ChessGame(ChessPosition.FromFEN(FenBeforeLastMove));
        game.ExecuteLegalMove(_lastMove, ChessPieceType.Queen);

        var tiles = _maker.InitTiles();
        _notation.Init(configs);
        _marks.Init();
        var pieces = PlacePieces(game.Board);
        _colors = new(tiles, _notation, configs);
        _hints = new(tiles, pieces, _colors, _notation, _marks, hintVisualDataProvider, configs);
        _threats = new(pieces, _marks, hintVisualDataProvider, configs);
        _sorting = new(pieces, _selection, _threats);

        // GetOpponentAttacks is called before GetSquares, which reads CachedOpponentAttacks from
        // the same provider.
        var attacks = new PlayerUnderAttackSquaresProvider(game, ChessColor.White);
        _threats.Visualize(attacks.GetOpponentAttacks());
        _squares = new HintSquaresProvider(game, attacks).GetSquares(game.MovableForPiece(Selected), Selected);
        _selection.ShowShadowOnTile(tiles[(int)Selected]);
        _colors.Select(Selected);
        _sorting.UpdateSorting(); // before the board aids are drawn, because they use the sorting orders of the pieces
        VisualizePreviewHints();
    }

    /// <summary>Shows all board aids that are switched on.</summary>
    public void VisualizePreviewHints()
    {
        _colors.ShowLastMove(_hintVisualDataProvider.LastMoveEnabled ? _lastMove : null);
        _hints.VisualizeSquares(_squares);
        _threats.Draw();
        // Draw has just replaced the warnings, so the sorting is applied again to the new ones.
        _sorting.UpdateSorting();
    }

    public void Subscribe() => _hintVisualDataProvider.HintVisualStateChanged += HintVisualStateChanged;

    public void Unsubscribe() => _hintVisualDataProvider.HintVisualStateChanged -= HintVisualStateChanged;

    private void HintVisualStateChanged(HintVisualState previous, HintVisualState current) => VisualizePreviewHints();

    protected override void OnCreated() => World.SystemSettings.Changed += OnThemeChanged;

    protected override void OnDestroyed() => World.SystemSettings.Changed -= OnThemeChanged;

    private void OnThemeChanged()
    {
        // OnCreated subscribes without waiting for Init, so the theme can change while there is
        // still nothing to draw.
        if (_hintVisualDataProvider is not null)
            VisualizePreviewHints();
    }

    void ISizeHook.OnSizeChanged()
    {
        // Fits the seven visible columns to the width of the box. The shift is multiplied by the
        // scale because _middle is measured on the unscaled board.
        var scale = Box.Size.X / (VisibleColumns * BoardPlaces.TileSize);
        _board.Scale = new(scale);
        _board.Position = -_middle * scale;
    }

    private Dictionary<ChessSquare, KivoChessPiece> PlacePieces(ChessBoard board)
    {
        // Empty squares get no entry, so users of this dictionary have to expect a missing key.
        Dictionary<ChessSquare, KivoChessPiece> pieces = [];
        for (var square = ChessSquare.A1; square <= ChessSquare.H8; square++)
            if (board[square] is { } piece)
                pieces[square] = _maker.Make(piece, BoardPlaces.ForPiece(square, piece.Type));
        return pieces;
    }
}
