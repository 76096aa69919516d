namespace KivoChess.LiveOps;

/// <summary>State of a level on the map.</summary>
public enum MapLevelStateType
{
    Hidden = 0,
    Locked = 1,
    Current = 2,
    Done = 3,
}

/// <summary>Position of a path piece in its stage.</summary>
public enum MapNodeType
{
    Start = 0,
    Middle = 1,
    Finish = 2,
}

public static class MapExtensions
{
    public static MapLevelStateType ToMapType(this LiveOpsLevelState state) =>
        state switch
        {
            LiveOpsLevelState.Unlocked or LiveOpsLevelState.Played => MapLevelStateType.Current,
            LiveOpsLevelState.Complete => MapLevelStateType.Done,
            _ => MapLevelStateType.Locked,
        };
}
