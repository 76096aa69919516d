namespace KivoChess.Match;

/// <summary>The feature to which a level belongs. Saved matches contain these numbers.</summary>
public enum GameMode
{
    Default = 0,
    DailyChallenge = 1,
    LiveOps = 2,
    Tutorial = 3,
    FENDebug = 999,
}
