using KivoChess.Engine;

namespace KivoChess.LiveOps;

public enum MapType
{
    /// <summary>A gradient of two colours, with scenery beside the path.</summary>
    WithBackObjects = 0,

    /// <summary>One picture behind the whole map.</summary>
    WithBackImage = 1,
}

/// <summary>Levels and type of a map.</summary>
[PackSafe]
public sealed class MapBuildSettings
{
    /// <summary>Number of levels in each stage.</summary>
    [Authored]
    public List<int> LevelsByStage = [];

    /// <summary>Numbers of the levels that bring a medal, starting at 1, in ascending order.</summary>
    [Authored]
    public List<int> MedalsByIncreasing = [];

    [Authored]
    public MapType MapType;
}
