/*
 * Connects the buttons and arrow keys to the puzzle scene and decides which of them can be used.
 * While _game is null the menu is shown, otherwise the controls of a running game. Undoing,
 * replaying and quitting change _game first and then show the position, which also clears
 * _isSaved. Undone moves go to _undoneMoves, where the right arrow finds them, while the button
 * for the next move takes it from the puzzle itself.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>This part handles the buttons and enables or disables them.</summary>
public sealed partial class ChessGamePuzzleGUI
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
    private Button _undoMoveButton = null!;

    [Authored]
    private Button _restartGameButton = null!;

    [Authored]
    private Button _quitGameButton = null!;

    [Authored]
    private Button _nextMoveButton = null!;

    [Authored]
    private Button _createPuzzleLevelButton = null!;

    private bool _isSaved; // whether the current moves are saved as a puzzle

    private void SubscribeButtons()
    {
        _mainMenuButton.Clicked += MainMenu.ToMainMenu;
        _startGameButton.Clicked += StartGame;
        _undoMoveButton.Clicked += UndoMove;
        _restartGameButton.Clicked += StartGame;
        _quitGameButton.Clicked += Quit;
        _nextMoveButton.Clicked += PlayNextSolutionMove;
        _createPuzzleLevelButton.Clicked += CreatePuzzleLevel;
    }

    protected override void UpdateControls()
    {
        _menu.Active = _game is null;
        _inGame.Active = _game is not null;
        _mainMenuButton.Node.Active = _game is null;
        if (_game is null)
            return;
        _undoMoveButton.Interactable = _game.MoveCount > 0;
        _nextMoveButton.Interactable = _game.NextMove is not null;
        // Only one of these two is visible, because free play has no solution to play.
        _nextMoveButton.Node.Active = !IsCreatePuzzleMode;
        _createPuzzleLevelButton.Node.Active = IsCreatePuzzleMode;
        _createPuzzleLevelButton.Interactable = _game.MoveCount > 0 && !_isSaved;
    }

    /// <summary>The right arrow plays undone moves again, but does not show the solution.</summary>
    protected override void OnArrowKey(bool forward)
    {
        if (!forward)
            UndoMove();
        else if (_undoneMoves.Next is { } next)
            PlayMove(new(next.Move, next.PromotionType));
    }

    private void PlayNextSolutionMove()
    {
        CancelPromotion();
        ExecuteNextValidPuzzleMove();
    }

    private void UndoMove()
    {
        // Takes the move before it leaves the history, because the list of undone moves and the
        // view still need it.
        if (_game?.LastMove is not { } last)
            return;
        _game.UndoMoveAndSetNextMove();
        _undoneMoves.Add(last);
        Board.ChangeTilesColorToOriginal();
        ShowPosition(last, Motion.Undone);
    }

    private void Quit()
    {
        _game = null;
        ResetView();
    }

    private void CreatePuzzleLevel()
    {
        CancelPromotion();
        // Rounds half-moves up to full moves: a mate after 3 half-moves gives (3 + 1) / 2 = 2.
        var name = _game!.ChessGameFinish is { FinishType: ChessGameFinishType.Checkmate }
            ? $"Mate in {(_game.MoveCount + 1) / 2}"
            : $"Line of {_game.MoveCount} moves";
        if (_game.SavePuzzleLevelFENFormatAsXML(_files, name, _startingFen) is not { } level)
            return;
        _isSaved = true;
        // Rebuilds the list first, so that it contains the new puzzle. Entry 0 is free play, so a
        // puzzle's number is also its index.
        ShowLevels(chosen: 0);
        _message.Show(_puzzleLevelDropDown.Options[level.Number]);
    }
}
