/*
 * Connects the buttons of the chess scene to the game and decides when they can be used.
 * SubscribeButtons loads the saved game and attaches the handlers; UpdateControls derives what is
 * visible and enabled from _game, _savedGame, _isAIMoving and _isSaved. Handlers that change the
 * position show it with ShowPosition, which also clears _isSaved. Undo, redo, restart, quit and
 * the PGN text do nothing while the computer is thinking, but saving works then too, and
 * ContinueGame resumes the interrupted turn.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>This part handles the buttons and enables or disables them.</summary>
public sealed partial class ChessGameGUI
{
    [Authored]
    private Node _menu = null!;

    [Authored]
    private Node _inGame = null!;

    [Authored]
    private Button _mainMenuButton = null!;

    [Authored]
    private Button _startGameButton = null!;

    [Authored]
    private Button _continueGameButton = null!;

    [Authored]
    private Button _aiMoveButton = null!;

    [Authored]
    private Button _showPGNButton = null!;

    [Authored]
    private Button _undoMoveButton = null!;

    [Authored]
    private Button _redoMoveButton = null!;

    [Authored]
    private Button _restartGameButton = null!;

    [Authored]
    private Button _quitGameButton = null!;

    [Authored]
    private Button _saveGameButton = null!;

    [Authored]
    private Button _drawGameButton = null!;

    [Authored]
    private Label _gameFinishOptionText = null!;

    [Authored]
    private TextWindow _pgnCanvas = null!;

    private SavedGame? _savedGame;
    /// <summary>
    /// ShowPosition sets this to false, so code that sets it to true must do so after showing the
    /// position.
    /// </summary>
    private bool _isSaved;

    private string? ConfiguredFen => _startWithFen ? _fenString : null;

    private void SubscribeButtons()
    {
        var isSaved = SavedGame.Exists(World);
        _savedGame = SavedGame.Load(World);
        // Without a file, null is the normal result; null although a file exists means that it
        // could not be read.
        if (isSaved && _savedGame is null)
            ShowError("demo_damaged_save");
        _mainMenuButton.Clicked += MainMenu.ToMainMenu;
        _startGameButton.Clicked += () => InitializeChessGameInstance(ConfiguredFen);
        _continueGameButton.Clicked += ContinueGame;
        _aiMoveButton.Clicked += LetComputerMove;
        _showPGNButton.Clicked += ShowPGN;
        _undoMoveButton.Clicked += UndoMove;
        _redoMoveButton.Clicked += RedoMove;
        _restartGameButton.Clicked += Restart;
        _quitGameButton.Clicked += Quit;
        _saveGameButton.Clicked += SaveGame;
        _drawGameButton.Clicked += ClaimDraw;
    }

    protected override void UpdateControls()
    {
        _menu.Active = _game is null;
        _inGame.Active = _game is not null;
        _mainMenuButton.Node.Active = _game is null;
        _continueGameButton.Node.Active = _savedGame is not null;
        _aiText.Active = _isAIMoving;
        _gameFinishOptionText.Text = _claimText;
        if (_game is null)
            return;
        _undoMoveButton.Interactable = !_isAIMoving && _game.MoveCount > 0;
        _redoMoveButton.Interactable = !_isAIMoving && _undoneMoves.Next is not null;
        // Also enabled on the player's turn, because the computer moves for whichever side is to
        // move.
        _aiMoveButton.Interactable = !_isAIMoving && IsComputerPlaying && !_game.HasGameFinished;
        _saveGameButton.Interactable = !_isSaved;
    }

    protected override void OnArrowKey(bool forward)
    {
        if (forward)
            RedoMove();
        else
            UndoMove();
    }

    /// <summary>
    /// Closes the topmost window. Also returns true if no window was open but the game is not saved, so that Escape
    /// cannot leave an unsaved game.
    /// </summary>
    protected override bool CloseTopmost()
    {
        if (!_pgnCanvas.Node.Active)
            return base.CloseTopmost() || (_game is { HasGameFinished: false, MoveCount: > 0 } && !_isSaved);
        _pgnCanvas.Close();
        return true;
    }

    protected override bool IsCovered => _pgnCanvas.Node.Active || base.IsCovered;

    private void LetComputerMove()
    {
        CancelPromotion();
        // Otherwise AITurnToMove could end the game with the draw claimed earlier, instead of
        // making the requested move.
        _immediateFiftyMovesRuleDrawOnMove = false;
        AITurnToMove();
    }

    /// <summary>
    /// Takes back a single half-move of either side and does not start the computer, even if it is
    /// now its turn.
    /// </summary>
    private void UndoMove()
    {
        if (_isAIMoving || _game?.LastMove is not { } last)
            return;
        _game.UndoMove();
        _undoneMoves.Add(last);
        ResetSettings();
        ShowPosition(last, Motion.Undone);
    }

    /// <summary>Plays an undone move again. If the computer's reply was also undone, plays that again too.</summary>
    private void RedoMove()
    {
        if (_isAIMoving || _undoneMoves.Next is not { } next)
            return;
        CancelPromotion();
        // Must be cleared before RestoreTiles, which would otherwise keep the mark of the waiting
        // move.
        _playerMoveQueue = null;
        RestoreTiles();
        ValidatePieceMoveAndExecute(next.Move, (move, promotion) =>
        {
            if (!Execute(move, promotion) || IsPlayersTurn)
                return;
            // Execute has already reported the first move to _undoneMoves, so Next is now the
            // reply. If both a player's move and its answer were undone, one redo plays both;
            // without a stored answer the computer thinks anew.
            if (IsComputerPlaying && _undoneMoves.Next is { } answer)
                PlayComputerMove(answer.Move, answer.PromotionType);
            else
                AITurnToMove();
        });
    }

    private void Restart()
    {
        if (!_isAIMoving)
            InitializeChessGameInstance(_startingFen);
    }

    private void Quit()
    {
        if (_isAIMoving)
            return;
        _game = null;
        ResetSettings();
        ShowPosition();
    }

    /// <summary>Continues the saved game.</summary>
    private void ContinueGame()
    {
        // Sets up the starting position, the player's side and an empty list of undone moves, on
        // which the replay below builds.
        if (_savedGame is not { } saved || !InitializeChessGameInstance(saved.StartingFen))
            return;
        _aiLevelDropDown.Value = saved.Level;
        foreach (var (move, promotion) in saved.Moves)
            PerformSavedMoveFromLastGame(move, promotion);
        // Replaying the moves does not bring back an end that was set separately, such as a
        // claimed draw.
        if (saved.Finish is { } finish && !_game!.HasGameFinished)
            _game.SetGameFinished(finish);
        ShowPosition();
        _isSaved = true;
        if (!IsPlayersTurn)
            AITurnToMove(); // continues the computer's turn, during which the game was saved
    }

    private void PerformSavedMoveFromLastGame(ChessMove move, ChessPieceType promotion) =>
        _game!.ExecuteLegalMoveWithFinishedCheck(move, promotion);

    private void SaveGame()
    {
        // Also keeps the saved game in memory, so that the menu can offer to continue it without
        // loading the file again.
        _savedGame = SavedGame.Create(_game!, _startingFen, _aiLevelDropDown.Value);
        _savedGame.Save(World);
        _isSaved = true;
    }

    private void ShowPGN()
    {
        if (_isAIMoving)
            return;
        var lines = PgnText.ToLines(_game!, _playerColor, _startingFen, World.Clock.Local);
        foreach (var line in lines)
            World.Log.Info(line);
        _pgnCanvas.Show(lines);
    }
}
