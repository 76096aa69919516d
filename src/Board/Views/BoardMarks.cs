/*
 * Turns the state of the round into tile colours, a selection shadow, hints and warnings by
 * handing it to the parts of BoardView. The constructor only stores its arguments and subscribes
 * to changes of the board aids and the system settings. StartGame must run before selections,
 * hints or warnings are drawn, because it creates the objects that read the game. Afterwards
 * KivoChessGameGUI's current game is read anew on each drawing call, and only the shown hints are
 * remembered here, so that Redraw can repeat them.
 */
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// Draws everything on the board except the pieces. The tiles of the last move stay coloured until the next move.
/// </summary>
public sealed class BoardMarks : IBoardMarks, IDisposable
{
    private readonly BoardView _view;
    private readonly HintVisualDataProvider _aids;
    private readonly ConfigsHolder _configs;
    private KivoChessGameGUI _board = null!;
    private PlayerUnderAttackSquaresProvider _attacks = null!;
    private HintSquaresProvider _hints = null!;
    private HintSquaresVisualizer _hintsVisualizer = null!;
    /// <summary>
    /// Hints of the current selection, kept so that Redraw can draw them without knowing the piece
    /// or its destinations. Empty when nothing is selected.
    /// </summary>
    private IReadOnlyList<HintSquare> _shownHints = [];

    public BoardMarks(BoardView view, HintVisualDataProvider aids, ConfigsHolder configs)
    {
        _view = view;
        _aids = aids;
        _configs = configs;
        aids.HintVisualStateChanged += OnAidsChanged;
        view.World.SystemSettings.Changed += Redraw;
    }

    /// <summary>The warnings on attacked pieces. Null before the start of a round.</summary>
    public CurrentThreatsVisualizer Threats { get; private set; } = null!;

    /// <summary>The sorting order of the pieces. Null before the start of a round.</summary>
    public SortingOrderHandler Sorting { get; private set; } = null!;

    public void StartGame(KivoChessGameGUI board)
    {
        _board = board;
        _attacks = new(board.Game, KivoChessGameGUI.PlayerColor);
        _hints = new(board.Game, _attacks);
        _hintsVisualizer = new(
            _view.Tiles,
            board.Pieces,
            _view.Colors,
            _view.Notation,
            _view.HintMarks,
            _aids,
            _configs
        );
        Threats = new(board.Pieces, _view.HintMarks, _aids, _configs);
        Sorting = new(board.Pieces, _view.SelectedTileShadow, Threats);
        // Must come last, because it already uses the hint visualizer, Threats and Sorting created
        // above.
        HideAll();
    }

    public void ShowSelection(ChessSquare piece, ChessSquare[] destinations)
    {
        _view.SelectedTileShadow.ShowShadowOnTile(_view.Tiles[(int)piece]);
        _view.Colors.Select(piece);
        UpdateSorting();
        _shownHints = _hints.GetSquares(destinations, piece);
        _hintsVisualizer.VisualizeSquares(_shownHints);
    }

    public void HideHints()
    {
        _shownHints = [];
        _hintsVisualizer.SetHintSquaresDefaultState();
    }

    public void ChangeTilesColorToOriginal()
    {
        Deselect();
        ShowLastMove();
    }

    public void HideLastMove() => _view.Colors.ShowLastMove(null);

    public void ShowWarnings()
    {
        ShowLastMove();
        ShowCheck();
        Threats.Visualize(_attacks.GetOpponentAttacks());
    }

    public void HideWarning(ChessSquare square)
    {
        Threats.TryHideWarningForIndex(square);
        ShowCheck();
    }

    public void HideResolvedWarnings() => Threats.TryHideWarningsOnAIMove(_attacks.GetOpponentAttacks());

    /// <inheritdoc/>
    /// <remarks>After a checkmate, the king's tile stays red.</remarks>
    public void HideAll()
    {
        ChangeTilesColorToOriginal();
        ShowCheck();
        Threats.HideAllWarnings();
    }

    public void UpdateSorting() => Sorting.UpdateSorting();

    public void ShowThinking(ChessSquare king) => _view.Thinking.ShowThinking(king);

    public void HideThinking() => _view.Thinking.HideThinking();

    /// <summary>
    /// Called when BoardView is destroyed. Without it, both event sources would still call Redraw
    /// on this object.
    /// </summary>
    public void Dispose()
    {
        _aids.HintVisualStateChanged -= OnAidsChanged;
        _view.World.SystemSettings.Changed -= Redraw;
    }

    private void Deselect()
    {
        HideHints();
        _view.SelectedTileShadow.HideShadow();
        _view.Colors.Select(null);
        UpdateSorting();
    }

    /// <summary>
    /// Marks only the player's own king. When the opponent is to move, KingInCheck becomes null
    /// even if KingIsChecked is true.
    /// </summary>
    private void ShowCheck()
    {
        var game = _board.Game;
        var isInCheck = game.KingIsChecked && game.PlayerTurn == KivoChessGameGUI.PlayerColor;
        _view.Colors.KingInCheck = isInCheck ? game.Board.SquareForKing(KivoChessGameGUI.PlayerColor) : null;
    }

    /// <summary>
    /// Passes null, just as HideLastMove does, if this aid is switched off or no move has been made
    /// yet.
    /// </summary>
    private void ShowLastMove() => _view.Colors.ShowLastMove(_aids.LastMoveEnabled ? _board.Game.LastMove?.Move : null);

    private void OnAidsChanged(HintVisualState previous, HintVisualState current) => Redraw();

    /// <summary>Draws everything again after a change of the board aids or the theme.</summary>
    private void Redraw()
    {
        // The pattern also fails while the board is null, since an event can arrive between the
        // constructor and StartGame. Threats and Sorting do not exist then, so only the tiles are
        // painted.
        if (_board is not { HasGameStarted: true })
        {
            _view.Colors.Paint();
            return;
        }
        ShowLastMove();
        if (_shownHints.Count > 0)
            _hintsVisualizer.VisualizeSquares(_shownHints);
        Threats.Draw();
        UpdateSorting();
    }
}
