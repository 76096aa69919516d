namespace KivoChess.Game;

/// <summary>The event level that is being played.</summary>
/// <param name="levelNum">Number of the level in the event, from 1.</param>
public sealed class LiveOpsGameData(int eventId, string levelId, int levelNum, float progress, DownloadedLevel level)
    : IGameData
{
    public string LevelId => levelId;
    public int LevelNum => levelNum;
    public float LevelProgress { get; set; } = progress;
    public float LevelTime1S { get; set; }
    public GameMode GameMode { get; set; } = GameMode.LiveOps;
    public GameConfiguration? GameConfiguration { get; set; }
    public LevelRules Rules { get; } = level.RulesFor(SaveSlotOf(eventId, levelNum));

    public static SaveSlot SaveSlotOf(int eventId, int levelNum) => new(GameMode.LiveOps, eventId, levelNum);
}
