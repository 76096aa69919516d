/*
 * Builds a map from its settings, passes level states and progress on to the map's pieces, and
 * runs the opening of a bridge. CreateMap has to come first, because the methods that look up
 * levels or bridges read _map without a null check, while clearing, recolouring and
 * SetBridgesPercent accept a missing map. An unlock starts in RunUnlockAnimation, continues in
 * OnBridgeStep when the bridge reports its step, and ends in EndUnlock, which gives scrolling back
 * to the player. The unlock shares _animationSequence with GoToLevel, and JumpTo does nothing
 * while that animation is active.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows a map and scrolls it, either by hand or to a level or bridge. While a bridge opens, the map scrolls to the
/// next stage by itself, and the player cannot scroll.
/// </summary>
[PackSafe]
public sealed partial class MapController : Component
{
    [Authored]
    private LiveOpsMapBuilder _builder = null!;

    [Authored]
    private MapVisualSettings _visualSettings = null!;

    [Authored]
    private Box _holder = null!;

    [Authored]
    private MapBackgroundController _background = null!;

    [Authored]
    private ScrollArea _scrollRect = null!;

    [Authored]
    private float _scrollAnimationDuration = 1.5f;

    [Authored]
    private Ease _scrollAnimationEase = Eases.InOutCubic;

    /// <summary>
    /// Kept after the build because Recolor needs the same settings again.
    /// </summary>
    private MapBuildSettings? _buildSettings;
    private BuiltMap? _map;
    private Action? _onAnimationUnlockDone;
    private Tween? _animationSequence;
    private bool _isTablet;
    private bool _isAnimationPlaying;
    private bool _isSubscribed;
    private float _bridgePosTopY;
    private MapStageBridge? _bridge;

    public int LevelsCount => _map?.Levels.Count ?? 0;

    public void CreateMap(
        MapBuildSettings buildSettings,
        Action<int, Box>? onCellClick,
        bool isTablet,
        bool isLandscape
    )
    {
        // CreateMap can run again for a new map, and a second subscription would call both
        // handlers twice for each event.
        if (!_isSubscribed)
        {
            _scrollRect.Changed += OnScrolled;
            ThemeManager.OnThemeChanged += Recolor;
        }
        _isSubscribed = true;
        Clear();
        _buildSettings = buildSettings;
        _isTablet = isTablet;
        // OnScrolled updates the middle position only while this equals the current height, so it
        // is set before the first resize is reported.
        _viewHeight = View;
        _map = _builder.Build(
            buildSettings,
            _visualSettings,
            _background,
            _holder,
            _scrollRect,
            isTablet,
            isLandscape,
            onCellClick
        );
    }

    public void Clear()
    {
        // The scroll has to stop before EndUnlock sets _bridge to null, because its update
        // callback uses _bridge in each frame.
        _animationSequence.SafeKill();
        EndUnlock();
        if (_map is null)
            return;
        foreach (var bridge in _map.Bridges)
            bridge.CloseLogic();
        foreach (var level in _map.Levels)
            level.CloseLogic();
        foreach (var piece in _map.Objects)
            piece.Node.Destroy();
        _map = null;
    }

    public void SetLevelState(
        int levelIndex,
        MapLevelStateType state,
        bool isAnimated = false,
        Action? onAnimationDone = null
    )
    {
        // An index outside the list changes nothing but still calls the callback, so a caller that
        // waits for it can go on.
        if (_map!.Levels.ElementAtOrDefault(levelIndex) is { } level)
            level.SetState(state, isAnimated, onAnimationDone);
        else
            onAnimationDone?.Invoke();
    }

    /// <summary>Shows how far a level was played. Only the current level has a progress ring.</summary>
    /// <param name="progress">From 0 to 1.</param>
    public void SetLevelProgress(int levelIndex, float progress, MapLevelStateType state)
    {
        // The state is checked first, so no ring is requested for other levels. For the current
        // level the index has to be valid, because the list is read directly.
        if (state != MapLevelStateType.Current || _builder.CreateProgressBar(_map!.Levels[levelIndex]) is not { } bar)
            return;
        bar.SetActive(progress > 0);
        bar.SetProgress(progress);
    }

    public MapStageBridge GetBridgeByIndex(int index) => _map!.Bridges[index];

    /// <summary>
    /// With two bridges, 0 and 1 give true. A negative index gives false before _map is read.
    /// </summary>
    public bool IsUnlockAnimation(int bridgeIndex) => bridgeIndex >= 0 && bridgeIndex < _map!.Bridges.Count;

    /// <summary>
    /// Returns the position on the map where a stage starts, or the map's height if there is no such stage.
    /// </summary>
    public float GetBridgeY(int stage) =>
        stage <= 0 ? 0
        : stage > _map!.Bridges.Count ? Content
        : TopOf(_map.Bridges[stage - 1]) + _visualSettings.BridgeVerticalOffset2;

    /// <summary>Opens a bridge and scrolls to the next stage. Returns false if another bridge is opening.</summary>
    public bool RunUnlockAnimation(int bridgeIndex, Action? onDone)
    {
        // When this returns false, onDone is neither stored nor called.
        if (_isAnimationPlaying)
            return false;
        _isAnimationPlaying = true;
        _scrollRect.Enabled = false;
        _onAnimationUnlockDone = onDone;
        _bridge = GetBridgeByIndex(bridgeIndex);
        _bridgePosTopY = TopOf(_bridge);
        // Comes last, because OnBridgeStep reads the bridge position that is set above.
        _bridge.SetState(isUnlocked: true, isAnimated: true, OnBridgeStep);
        return true;
    }

    public void SetBridgesPercent(float percent, bool animated)
    {
        if (_map is null)
            return;
        foreach (var bridge in _map.Bridges)
            bridge.SetPercent(percent, animated);
    }

    protected override void OnDestroyed()
    {
        // The theme event is static and would otherwise keep a reference to this destroyed
        // component.
        if (_isSubscribed)
        {
            _scrollRect.Changed -= OnScrolled;
            ThemeManager.OnThemeChanged -= Recolor;
        }
        Clear();
    }

    /// <summary>
    /// Offset.Y counts as the lower edge: a bridge at 500 with a height of 120 has its top at 620.
    /// </summary>
    private static float TopOf(MapStageBridge bridge) => bridge.RT.Offset.Y + bridge.MapElementHeight;

    private void OnBridgeStep(MapStageBridge.StageBridgeAnimationState step)
    {
        if (step != MapStageBridge.StageBridgeAnimationState.LockerUnlock)
            return;
        // The target puts the lower edge of the view just below the bridge's top. With a top of
        // 620 and an offset of 30 that is 590, so a map of 3000 in a view of 1000 scrolls to 590 /
        // 2000 = 0.295.
        _animationSequence = ScrollTo(
                () => ToScrollPosition(_bridgePosTopY - _visualSettings.BridgeVerticalOffset),
                _scrollAnimationDuration
            )
            .Ease(_scrollAnimationEase)
            .OnUpdate(() => _bridge!.SetPercentAnimated(_scrollRect.Position.Y))
            .OnDone(() =>
            {
                // EndUnlock clears the field, so the callback is copied first. It runs last, when
                // it can already start the next unlock.
                var done = _onAnimationUnlockDone;
                EndUnlock();
                done?.Invoke();
            });
    }

    /// <summary>
    /// Also called by Clear, in which case the stored callback is dropped without a call. The
    /// scroll area is enabled only if an unlock had disabled it and it still exists.
    /// </summary>
    private void EndUnlock()
    {
        if (_isAnimationPlaying && _scrollRect.Alive)
            _scrollRect.Enabled = true;
        _isAnimationPlaying = false;
        _onAnimationUnlockDone = null;
        _bridge = null;
    }

    /// <summary>
    /// Changes the colours to the current theme. The map is not built again, so that its animations continue.
    /// </summary>
    private void Recolor()
    {
        // The subscription outlasts Clear, so the theme can change while there is no map.
        if (_map is null)
            return;
        var look = _visualSettings;
        _background.SetColors(
            MapVisualSettings.GetThemedColor(nameof(look.GradientTop), look.GradientTop),
            MapVisualSettings.GetThemedColor(nameof(look.GradientBottom), look.GradientBottom),
            MapVisualSettings.GetThemedColor(nameof(look.BackColor), look.BackColor)
        );
        LiveOpsMapBuilder.Recolor(_map, _buildSettings!, look);
    }
}
