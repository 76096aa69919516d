using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The end of a round: recorded, celebrated, and handed on.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>The last move is made, and the player is about to hear how the round has ended.</summary>
    public bool IsResultDue => State is { IsResultTold: false } && Game.HasGameFinished && OpenMove is null;

    private void AnnounceGameFinishResult()
    {
        if (!State.HasStarted || Game.ChessGameFinish is not { } finish) return;
        State.HasStarted = false;
        var winner = finish.WinColor is not { } color ? KivoChessGameWinner.None
            : color == PlayerColor ? KivoChessGameWinner.Player
            : KivoChessGameWinner.Opponent;
        var result = new KivoChessGameResult(State.Round, State.Match, finish.FinishType, DifficultyType.None, winner);
        Try(() => RecordMoves(Game.MoveHistory));       // the last one is not saved any more, but counts
        Try(() => result = _host.FinishGame(finish.FinishType, winner));
        World.Start(ClearBoard());
        World.Start(Celebrate(result));
    }

    private IEnumerator<Wait> Celebrate(KivoChessGameResult result)
    {
        yield return PlayerAtBoard;
        if (!Alive) yield break;

        State.ResultLock = _host.LockInput();
        UnlockOpponent();
        switch (result.Winner)
        {
            case KivoChessGameWinner.Player: Play(Animations.ShowPlayerCheckmate, () => Announce(OnWin, result)); break;
            case KivoChessGameWinner.Opponent: Play(Animations.ShowOpponentCheckmate, () => Announce(OnLose, result)); break;
            default: Play(Animations.ShowDraw, () => Announce(OnDraw, result)); break;
        }
    }

    private void Announce(Action<KivoChessGameResult>? ended, KivoChessGameResult result)
    {
        State.IsResultTold = true;
        // Where no result can be shown, the player can at least leave the board.
        if (!Try(() => ended?.Invoke(result))) _host.UnlockInput();
    }

    private IEnumerator<Wait> ClearBoard()
    {
        yield return Wait.NextFrame;
        if (Alive) Try(_marks.HideAll);
    }
}
