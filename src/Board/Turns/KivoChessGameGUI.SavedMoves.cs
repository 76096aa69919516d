using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>This part saves the moves after every turn, and replays them when a saved round is opened.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>The player's move that is shown but not confirmed yet, or null.</summary>
    public ChessMoveHistory? UnconfirmedMove =>
        HasGameStarted
        && _confirm is { IsMovePending: true, IsConfirmedEarly: false }
        && State.Turn != Game.PlayerTurn
        && !IfCheckmateKing
            ? Game.LastMove
            : null;

    /// <summary>Saves the round, without a move that the player has not confirmed yet.</summary>
    public void SaveGame()
    {
        if (!HasGameStarted || !_tutorial.TutorialCompleted || Game.HasGameFinished)
            return;
        var open = UnconfirmedMove is null ? 0 : 1;
        Try(() =>
        {
            RecordMoves(Game.MoveHistory.SkipLast(open));
            _host.SaveGame();
        });
    }

    private void RecordMoves(IEnumerable<ChessMoveHistory> moves)
    {
        State.Round.Moves.Clear();
        foreach (var done in moves)
            State.Round.AddSerializedMove(new(done.Move, done.PromotionType));
    }

    /// <summary>
    /// Replays the saved moves. If the saved data is damaged, stops before the first move that is not possible.
    /// </summary>
    private void ReplaySavedMoves()
    {
        foreach (var saved in State.Round.Moves)
        {
            if (!CanBePlayed(saved))
            {
                World.Log.Warn(
                    $"The saved move {saved} is not possible in {Game.ChessPosition.FEN}. "
                        + "The round continues without this move and later ones."
                );
                return;
            }
            var (move, promotion) = (saved.Move, (ChessPieceType)saved.PromotionType);
            Game.ExecuteUncheckedMoveWithFinishedCheck(move, promotion);
            State.Score.ExecuteUncheckedMove(move, promotion);
            var done = Game.LastMove!.Value;
            _pieces.BeginMove(done);
            _pieces.FinishMove();
            if (done.Capture is { } captured)
                RecordCapture(captured);
        }
    }

    private bool CanBePlayed(SerializedMove saved) =>
        saved is { StartRawValue: >= 0 and < 64, EndRawValue: >= 0 and < 64 }
        && Game.IsMoveLegal(saved.Move)
        && (!IsPromotionalMove(saved.Move) || ((ChessPieceType)saved.PromotionType).IsPromotionChoice);
}
