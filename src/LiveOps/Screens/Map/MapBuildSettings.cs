using KivoChess.Engine;

namespace KivoChess.LiveOps;

public enum MapType
{
    /// <summary>Two colours, and scenery along the way.</summary>
    WithBackObjects = 0,
    /// <summary>One picture behind everything.</summary>
    WithBackImage = 1,
}

/// <summary>What a map is made of.</summary>
[PackSafe]
public sealed class MapBuildSettings
{
    /// <summary>How many levels each stage has.</summary>
    [Authored] public List<int> LevelsByStage = [];

    /// <summary>The levels that bring a medal, counted from 1 and in their order.</summary>
    [Authored] public List<int> MedalsByIncreasing = [];
    [Authored] public MapType MapType;
}
