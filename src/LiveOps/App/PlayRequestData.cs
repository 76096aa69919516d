using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>The player wants to play a level.</summary>
/// <param name="LevelPackId">Which pack has the level.</param>
/// <param name="LevelId">Its name there.</param>
/// <param name="LevelNum">Its place in the event, from 1 on.</param>
/// <param name="LevelProgress">How far it was played already.</param>
/// <param name="PlayButton">What was pressed, for a game that lets the level grow out of it.</param>
public sealed record PlayRequestData(int LevelPackId, string LevelId, int LevelNum, int Difficulty, float LevelProgress, Box? PlayButton)
{
    /// <summary>The button has another place now.</summary>
    public event Action? TransformUpdated;

    public void InvokeTransformUpdated() => TransformUpdated?.Invoke();
}
