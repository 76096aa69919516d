namespace KivoChess.Game;

/// <summary>
/// Computes the tournament points for a round. Strong opponents and quick wins bring more. Undoes cost points, but
/// never more than half of a win.
/// </summary>
public static class TournamentPoints
{
    // The service ignores a round with more points than its own limit, `TournamentPlayers.MaxPointsPerGame`. If a round
    // can bring more, raise the limit too.
    private const int MaxMovesForBonus = 40;
    private const int BonusPerMove = 2;
    private const int MaxSpeedBonus = 60;
    private const int CostPerUndo = 10;
    private const int DrawDivisor = 3;

    public static int ForRound(RoundOutcome round)
    {
        var win = round.Opponent switch
        {
            <= 7 => 100,
            8 => 150,
            9 => 200,
            _ => 250,
        };
        // Levels of the daily challenge and of events start with an advantage for the player.
        if (round.IsLevel)
            win /= 2;
        var speed = round.IsLevel
            ? 0
            : Math.Clamp((MaxMovesForBonus - round.PlayerMovesCount) * BonusPerMove, 0, MaxSpeedBonus);
        return round.Winner switch
        {
            KivoChessGameWinner.Player => Math.Max(win + speed - CostPerUndo * round.UndoCount, win / 2),
            KivoChessGameWinner.None => win / DrawDivisor,
            _ => 0,
        };
    }
}
