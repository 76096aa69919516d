using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// This part ends a round: it saves the result, shows the last animation and raises the event for the result.
/// </summary>
public partial class KivoChessGameGUI
{
    /// <summary>Whether the round has ended but its result has not been reported yet.</summary>
    public bool IsResultPending =>
        State is { IsResultReported: false } && Game.HasGameFinished && UnconfirmedMove is null;

    private void AnnounceGameFinishResult()
    {
        if (!State.HasStarted || Game.ChessGameFinish is not { } finish)
            return;
        State.HasStarted = false;
        var winner =
            finish.WinColor is not { } color ? KivoChessGameWinner.None
            : color == PlayerColor ? KivoChessGameWinner.Player
            : KivoChessGameWinner.Opponent;
        var result = new KivoChessGameResult(State.Round, State.Match, finish.FinishType, DifficultyType.None, winner);
        // Records the last move here, because SaveGame does nothing once the game has finished.
        Try(() => RecordMoves(Game.MoveHistory));
        Try(() => result = _host.FinishGame(finish.FinishType, winner));
        World.Start(ClearBoard());
        World.Start(ShowResultAnimation(result));
    }

    private IEnumerator<Wait> ShowResultAnimation(KivoChessGameResult result)
    {
        yield return UntilBoardIsOnTop;
        if (!Alive)
            yield break;

        State.ResultLock = _host.LockInput();
        ReleaseOpponentTurnLock();
        switch (result.Winner)
        {
            case KivoChessGameWinner.Player:
                Play(Animations.ShowPlayerCheckmate, () => ReportResult(OnWin, result));
                break;
            case KivoChessGameWinner.Opponent:
                Play(Animations.ShowOpponentCheckmate, () => ReportResult(OnLose, result));
                break;
            default:
                Play(Animations.ShowDraw, () => ReportResult(OnDraw, result));
                break;
        }
    }

    private void ReportResult(Action<KivoChessGameResult>? ended, KivoChessGameResult result)
    {
        State.IsResultReported = true;
        // If the result cannot be shown, the player can at least leave the board.
        if (!Try(() => ended?.Invoke(result)))
            _host.UnlockInput();
    }

    private IEnumerator<Wait> ClearBoard()
    {
        yield return Wait.NextFrame;
        if (Alive)
            Try(_marks.HideAll);
    }
}
