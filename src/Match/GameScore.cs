/*
 * Counts the rounds of a match and their results: KivoChessMatch.FinishGame raises one of the
 * three result counters per round, and IsMatchOver compares them with ScoreToWin.
 */
namespace KivoChess.Match;

public sealed class GameScore
{
    public GameScore() { }

    public GameScore(MatchSave save)
    {
        TotalGames = save.TotalGames;
        BotWins = save.AIWins;
        PlayerWins = save.PlayerWins;
        DrawsCount = save.DrawsCount;
    }

    /// <summary>Number of rounds that were started.</summary>
    public int TotalGames { get; private set; }
    public int BotWins { get; private set; }
    public int PlayerWins { get; private set; }
    public int DrawsCount { get; private set; }

    /// <summary>
    /// Independent of the result counters, which do not change it.
    /// </summary>
    public void IncrementTotalGames() => TotalGames++;

    public void GivePointToBot() => BotWins++;

    public void GivePointToPlayer() => PlayerWins++;

    public void Draw() => DrawsCount++;
}
