using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>The player's request to play a level.</summary>
/// <param name="LevelPackId">Id of the pack with the level.</param>
/// <param name="LevelId">Name of the level in the pack.</param>
/// <param name="LevelNum">Number of the level in the event, starting at 1.</param>
/// <param name="LevelProgress">Progress in the level so far, from 0 to 1.</param>
/// <param name="PlayButton">The pressed button, so that the game can animate the level from its position.</param>
public sealed record PlayRequestData(
    int LevelPackId,
    string LevelId,
    int LevelNum,
    int Difficulty,
    float LevelProgress,
    Box? PlayButton
)
{
    /// <summary>Raised when the pressed button has moved.</summary>
    public event Action? TransformUpdated;

    public void InvokeTransformUpdated() => TransformUpdated?.Invoke();
}
