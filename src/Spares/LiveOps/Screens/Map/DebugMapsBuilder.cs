/*
 * Builds a map from authored settings and drives it through the map controller, without real
 * progress behind it. Build creates the map and passes OnClick as its tap handler, and the other
 * public methods then change or scroll that map. A tap marks the level as done, and the callback
 * of that change moves the current level on.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows the map of a live event without the event, for designers. Each tap wins a level. The game does not use it.
/// </summary>
public sealed class DebugMapsBuilder : Component
{
    private const int CompletedLevels = 49;

    [Authored]
    private MapController _mapController = null!;

    [Authored]
    private MapBuildSettings _buildSettings = new();

    [Authored]
    private bool _isTablet;

    [Authored]
    private bool _isLandscape;

    [Authored]
    public int Level { get; set; }

    [Authored]
    public int Stage { get; set; }

    public void Build() => _mapController.CreateMap(_buildSettings, OnClick, _isTablet, _isLandscape);

    public void Complete49()
    {
        // The upper bound is included: levels 0 to 48 become Done and level 49 becomes Current.
        for (var level = 0; level <= CompletedLevels; level++)
            _mapController.SetLevelState(
                level,
                level < CompletedLevels ? MapLevelStateType.Done : MapLevelStateType.Current
            );
    }

    public void GoToBridge() => _mapController.GoToBridge(0);

    public void GoToLevel() => _mapController.GoToLevel(Level, Stage, isAnimated: true);

    public void DoAll()
    {
        Build();
        Complete49();
        GoToBridge();
    }

    private void OnClick(int index, Box button) =>
        _mapController.SetLevelState(index, MapLevelStateType.Done, isAnimated: true, () =>
        {
            _mapController.SetLevelState(index + 1, MapLevelStateType.Current, isAnimated: true);
            if (IsLastInStage(index) && _mapController.IsUnlockAnimation(0))
                _mapController.RunUnlockAnimation(0, null);
        });

    /// <summary>
    /// Subtracts the size of each stage until the index is negative; exactly -1 means the last
    /// level of that stage. With stages of 10 and 15 levels, index 24 gives 14, then -1, so true;
    /// index 10 gives 0, then -15, so false. An index after all stages gives false.
    /// </summary>
    private bool IsLastInStage(int index)
    {
        foreach (var levels in _buildSettings.LevelsByStage)
            if ((index -= levels) < 0)
                return index == -1;
        return false;
    }
}
