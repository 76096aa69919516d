namespace KivoChess.Game;

/// <summary>What a round brings in the tournament. Strong opponents and quick wins bring more; who takes moves back keeps at least half of the win.</summary>
public static class TournamentPoints
{
    // The service ignores a round with more points than its own limit, `TournamentPlayers.MaxPoints`. If a round can bring more, raise the limit too.
    private const int QuickMoves = 40, ForEachMove = 2, MostForSpeed = 60, ForEachUndo = 10, DrawShare = 3;

    public static int Of(RoundOutcome round)
    {
        var win = round.Opponent switch { <= 7 => 100, 8 => 150, 9 => 200, _ => 250 };
        // A feature's level begins with an advantage.
        if (round.IsLevel) win /= 2;
        var speed = round.IsLevel ? 0 : Math.Clamp((QuickMoves - round.PlayerMovesCount) * ForEachMove, 0, MostForSpeed);
        return round.Winner switch
        {
            KivoChessGameWinner.Player => Math.Max(win + speed - ForEachUndo * round.UndoCount, win / 2),
            KivoChessGameWinner.None => win / DrawShare,
            _ => 0,
        };
    }
}
