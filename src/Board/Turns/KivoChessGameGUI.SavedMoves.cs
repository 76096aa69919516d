using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>The round's record: written after every turn, and played through again when the round is opened.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>The player's move that is shown and does not count yet: it waits for his answer, or will.</summary>
    public ChessMoveHistory? UnconfirmedMove =>
        HasGameStarted && _confirm is { IsMovePending: true, IsConfirmedEarly: false } && State.Turn != Game.PlayerTurn && !IfCheckmateKing ? Game.LastMoveHistory : null;

    /// <summary>Saves the moves that stand, without one that the player has yet to confirm.</summary>
    public void SaveGame()
    {
        if (!HasGameStarted || !_tutorial.TutorialCompleted || Game.HasGameFinished) return;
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
        foreach (var done in moves) State.Round.AddSerializedMove(new(done.Move, done.PromotionType));
    }

    /// <summary>A record that was damaged ends with the last move that can be played.</summary>
    private void ReplaySavedMoves()
    {
        foreach (var saved in State.Round.Moves)
        {
            if (!CanBePlayed(saved))
            {
                World.Log.Warn($"A saved move cannot be played: {saved}, in {Game.ChessPosition.FEN}");
                return;
            }
            var (move, promotion) = (saved.Move, (ChessPieceType)saved.PromotionType);
            Game.ExecuteUncheckedMoveWithFinishedCheck(move, promotion);
            State.Score.ExecuteUncheckedMove(move, promotion);
            var done = Game.LastMoveHistory!.Value;
            _pieces.BeginMove(done);
            _pieces.FinishMove();
            if (done.Capture is { } captured) RecordCapture(captured);
        }
    }

    private bool CanBePlayed(SerializedMove saved) =>
        saved is { StartRawValue: >= 0 and < 64, EndRawValue: >= 0 and < 64 }
        && Game.IsMoveLegal(saved.Move)
        && (!IsPromotionalMove(saved.Move) || ((ChessPieceType)saved.PromotionType).CanPromote);
}
