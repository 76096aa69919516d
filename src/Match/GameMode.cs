namespace KivoChess.Match;

/// <summary>What kind of level is played. Saved matches keep the number.</summary>
public enum GameMode { Default = 0, DailyChallenge = 1, LiveOps = 2, Tutorial = 3, FENDebug = 999 }
