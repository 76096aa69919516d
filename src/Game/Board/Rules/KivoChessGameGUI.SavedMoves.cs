using KivoChess.Chess;

namespace KivoChess.Game;

/// <summary>The round's record: written after every turn, and played through again when the round is opened.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>Saves the moves that stand. One that the player has yet to confirm does not: who leaves now finds the round before it.</summary>
    public void SaveGame()
    {
        if (_host.IsLesson || Game.HasGameFinished) return;
        var isLastOpen = _confirm.IsMovePending && State.Turn != Game.PlayerTurn;
        var moves = State.Round.Moves;
        moves.Clear();
        foreach (var done in Game.MoveHistory.SkipLast(isLastOpen ? 1 : 0)) moves.Add(new(done.Move, done.PromotionType));
        Try(_host.SaveGame);
    }

    /// <summary>A record that was damaged ends with the last move that can be played.</summary>
    private void ReplaySavedMoves()
    {
        foreach (var (move, promotion) in State.Round.Moves.ToArray())
        {
            if (!Game.IsMoveLegal(move) || IsPromotionalMove(move) && !promotion.CanPromote)
            {
                World.Log.Warn($"The saved move {move} cannot be played in {Game.ChessPosition.FEN}");
                return;
            }
            Game.ExecuteUncheckedMoveWithFinishedCheck(move, promotion);
            State.Score.ExecuteUncheckedMove(move, promotion);
            var done = Game.LastMoveHistory!.Value;
            _pieces.Begin(done);
            _pieces.Settle();
            if (done.Capture is { } captured) RecordCapture(captured);
        }
    }
}
