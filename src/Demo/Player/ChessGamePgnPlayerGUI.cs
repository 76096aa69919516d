/*
 * Replays recorded games on the board and lets the player branch off with moves of his own.
 * Choosing a collection fills _pgnGames, and PlayPGNMatch then replays one game through AddMove,
 * which builds the list of notations that stepping uses later. Steps execute or undo moves in
 * _game and must change _index or _manualIndex to match, after which ShowPosition redraws the
 * board, lists and score. ClearBoard resets all this and leads back to the choice of collection.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// Steps through the games of a collection. The player can make other moves at any time. They form a variation, which
/// can be saved.
/// </summary>
public sealed partial class ChessGamePgnPlayerGUI : BoardScene
{
    private const string CollectionsFolder = "data/demo/PGN/GrandMasters/";

    [Authored]
    private string[] _collections = [];

    /// <summary>
    /// Paired by position with _collections. Zip stops at the shorter array, so a button without a
    /// name gets no handler here.
    /// </summary>
    [Authored]
    private Button[] _collectionButtons = [];

    [Authored]
    private Node _pgnFilePicker = null!;

    [Authored]
    private Node _inGame = null!;

    [Authored]
    private Button _mainMenuButton = null!;

    [Authored]
    private Button _backButton = null!;

    [Authored]
    private Button _previousButton = null!;

    [Authored]
    private Button _nextButton = null!;

    [Authored]
    private Button _undoButton = null!;

    [Authored]
    private Button _saveButton = null!;

    [Authored]
    private DropDownList _pgnMatchDropdown = null!;

    [Authored]
    private DropDownList _pgnSavedManualMovesDropdown = null!;

    [Authored]
    private MoveList _pgnMoves = null!;

    [Authored]
    private MoveList _pgnManualMoves = null!;

    [Authored]
    private PositionBar _positionScoreView = null!;

    /// <summary>
    /// Holds only moves that could be played, because AddMove appends after executing.
    /// </summary>
    private readonly List<string> _notations = []; // moves of the selected game
    /// <summary>
    /// In the order of the entries in _pgnMatchDropdown, whose index selects directly from this
    /// list.
    /// </summary>
    private IReadOnlyList<PgnGame> _pgnGames = [];
    private string _collectionName = "";
    /// <summary>
    /// Null while no game is open.
    /// </summary>
    private ChessGameScoring? _game;
    /// <summary>
    /// At -1 the board has the starting position. The game contains _index + 1 recorded moves plus
    /// _manualIndex + 1 of the variation: 9 and 1 mean 10 + 2 = 12 moves.
    /// </summary>
    private int _index = -1; // index of the game's last played move

    protected override ChessGame? Game => _game;

    protected override void OnStarted()
    {
        foreach (var (button, name) in _collectionButtons.Zip(_collections))
            button.Clicked += () => InstantiatePGNMatches(name);
        _pgnMatchDropdown.Changed += PlayPGNMatch;
        _pgnSavedManualMovesDropdown.Changed += PlaySavedManualMovesVariant;
        _pgnMoves.Clicked += OnClickedPGNMixedButton;
        _pgnManualMoves.Clicked += OnClickedManualMove;
        _mainMenuButton.Clicked += MainMenu.ToMainMenu;
        _backButton.Clicked += ClearBoard;
        _previousButton.Clicked += PreviousMove;
        _nextButton.Clicked += NextMove;
        _undoButton.Clicked += UndoWithoutScrolling;
        _saveButton.Clicked += SaveManualMoves;
        base.OnStarted();
    }

    protected override void UpdateControls()
    {
        _pgnFilePicker.Active = _game is null;
        _inGame.Active = _game is not null;
        // Same limit as in TryUndo: the recorded game goes back no further than its first move,
        // index 0, but a variation can be undone completely.
        _previousButton.Interactable = _undoButton.Interactable = IsViewingManualMove || _index > 0;
        _nextButton.Interactable = IsViewingManualMove
            ? _manualIndex < _manualNotations.Count - 1
            : _index < _notations.Count - 1;
        // Stays enabled after the whole variation is undone, since undoing lowers _manualIndex but
        // keeps the notations.
        _saveButton.Interactable = _manualNotations.Count > 0;
    }

    protected override void OnArrowKey(bool forward)
    {
        if (forward)
            NextMove();
        else
            PreviousMove();
    }

    /// <summary>
    /// Opens a collection and shows its first game. Problems are logged, and the other games can still be played.
    /// </summary>
    private void InstantiatePGNMatches(string name)
    {
        var file = PgnReader.Read(World.Assets.Load<byte[]>($"{CollectionsFolder}{name}.pgn"));
        foreach (var problem in file.Problems)
            World.Log.Error($"{name}.pgn, {problem}");
        // Returns before any field changes, so the previous state remains.
        if (file.Games.Count == 0)
        {
            ShowError("demo_damaged_collection");
            return;
        }
        _collectionName = name;
        _pgnGames = file.Games;
        _pgnMatchDropdown.Show(
            _pgnGames.Select(static game => Describe(game.Record)),
            0,
            _pgnGames.Select(static game => $"{game["white"]} – {game["black"]}")
        );
        _inGame.Active = true;
        PlayPGNMatch(0);
    }

    private static string Describe(ChessPGNRecord game)
    {
        return $"Event : {game.PgnEvent} | Site : {game.PgnSite} | Date : {game.PgnDate} | Result : {game.PgnResult}"
            + $" | White : {game.PgnWhitePlayer} {Rating(game.PgnWhiteElo)} | Black : "
            + $"{game.PgnBlackPlayer} {Rating(game.PgnBlackElo)}";

        // A missing rating leaves no lone "Elo" behind; "2700" becomes "2700Elo".
        static string Rating(string? elo) => elo is null ? "" : elo + "Elo";
    }

    /// <summary>Plays a game up to its last move.</summary>
    private void PlayPGNMatch(int index)
    {
        var game = _pgnGames[index];
        // The variations refer to move indexes of the previous game, so they go together with its
        // moves.
        ClearAllManualMoves();
        _variants.Clear();
        _notations.Clear();
        _pgnMoves.Clear();
        _index = -1;
        // Assigned before the try block, so that a game with the normal starting position exists
        // even if the FEN cannot be read.
        _game = new();
        var isDamaged = game.IsDamaged;
        try
        {
            if (game.Record.PgnStartingFEN is { } fen)
                _game = new(ChessPosition.FromFEN(fen));
            // The first move that fails ends the loop, and those before it stay playable. If the
            // sixth fails, five notations remain and _index is 4.
            foreach (var move in game.Moves)
                AddMove(move);
        }
        catch (FormatException problem)
        {
            World.Log.Error($"{_collectionName}.pgn: {problem.Message}");
            isDamaged = true;
        }
        // The moves were executed unchecked, so the end of the game is looked for once, in the
        // last position.
        _game.CheckIfGameHasFinished();
        ShowPosition();
        if (isDamaged)
            ShowError("demo_damaged_game");
        _pgnMoves.ScrollTo(_index);
    }

    private void AddMove(PgnMove move)
    {
        try
        {
            ExecuteAlgebraicNotationMove(move.Text);
        }
        catch (FormatException problem)
        {
            throw new FormatException($"line {move.Line}: '{move.Text}' cannot be played here", problem);
        }
        // Reached only if the move was executed. The index and both lists grow together, so an
        // entry has the same index in each.
        _index++;
        _notations.Add(move.Text);
        _pgnMoves.Add(move.Text);
    }

    private void ExecuteAlgebraicNotationMove(string notation)
    {
        // Reads the notation for the side to move in the current position. Neither index changes
        // here, so callers must keep _index or _manualIndex in step.
        var read = _game!.GetAlgebraicNotationMove(notation, _game.PlayerTurn);
        _game.ExecuteUncheckedMove(read.Move, read.PromotionType);
    }

    /// <summary>Shows the current position. The piece only slides for a single step.</summary>
    private void ShowPosition(ChessMoveHistory? step = null, Motion motion = Motion.None)
    {
        ShowGame(step, motion);
        _positionScoreView.Show(_game);
        // Only one list marks a current move. In the variation's list, entry 0 is the game's move
        // before it, so _manualIndex 2 is entry 3.
        _pgnMoves.Current = _game is null || IsViewingManualMove ? null : _index;
        _pgnManualMoves.Current = IsViewingManualMove ? _manualIndex + 1 : null;
        // Index _variants.Count is the entry after the last variation, which means that none is
        // selected.
        if (!IsViewingManualMove)
            ShowVariants(_variants.Count);
        // The given step comes first because an undone move is no longer the game's last move.
        // With neither, as at the start, the tint is removed.
        if ((step ?? _game?.LastMove)?.Move is { } move)
            Board.DisplayMovedTileInColor(move, TileTints.Played);
        else
            Board.ChangeTilesColorToOriginal();
    }

    /// <summary>Closes the recorded game, so that the player can select another collection of games.</summary>
    private void ClearBoard()
    {
        ClearAllManualMoves();
        _variants.Clear();
        _notations.Clear();
        _pgnMoves.Clear();
        // UpdateControls shows the file picker while this is null.
        _game = null;
        _index = -1;
        _pgnGames = [];
        ShowPosition();
    }
}
