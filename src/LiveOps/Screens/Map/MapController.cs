using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows a map and scrolls it, either by hand or to a level or bridge. While a bridge opens, the map scrolls to the
/// next stage by itself, and the player cannot scroll.
/// </summary>
[PackSafe]
public sealed class MapController : Component, ISizeHook
{
    private const float MoveSeconds = 0.3f;

    /// <summary>
    /// Smallest distance between a level and the lower edge of the view after scrolling to the level.
    /// </summary>
    private const float LevelMargin = 82;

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

    private MapBuildSettings? _buildSettings;
    private BuiltMap? _map;
    private Action? _onAnimationUnlockDone;
    private Tween? _animationSequence;
    private bool _isAnimationPlaying;
    private bool _isSubscribed;
    private bool _isRotation;
    private bool _isResizing;
    private float _bridgePosTopY;
    private float _normalizedScrollPosition;

    /// <summary>Height of the view at the last resize.</summary>
    private float _viewHeight;

    /// <summary>Position on the map that was in the middle of the view at the last resize.</summary>
    private float _middle;

    private MapStageBridge? _bridge;

    public int LevelsCount => _map?.Levels.Count ?? 0;

    private float View => _scrollRect.Box.Size.Y;
    private float Content => _holder.Size.Y;

    public void CreateMap(
        MapBuildSettings buildSettings,
        Action<int, Box>? onCellClick,
        bool isTablet,
        bool isLandscape
    )
    {
        if (!_isSubscribed)
        {
            _scrollRect.Changed += OnScrolled;
            ThemeManager.OnThemeChanged += Recolor;
        }
        _isSubscribed = true;
        Clear();
        _buildSettings = buildSettings;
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
        if (_map!.Levels.ElementAtOrDefault(levelIndex) is { } level)
            level.SetState(state, isAnimated, onAnimationDone);
        else
            onAnimationDone?.Invoke();
    }

    /// <summary>Shows how far a level was played. Only the current level has a progress ring.</summary>
    /// <param name="progress">From 0 to 1.</param>
    public void SetLevelProgress(int levelIndex, float progress, MapLevelStateType state)
    {
        if (state != MapLevelStateType.Current || _builder.CreateProgressBar(_map!.Levels[levelIndex]) is not { } bar)
            return;
        bar.SetActive(progress > 0);
        bar.SetProgress(progress);
    }

    public MapStageBridge GetBridgeByIndex(int index) => _map!.Bridges[index];

    public bool IsUnlockAnimation(int bridgeIndex) => bridgeIndex >= 0 && bridgeIndex < _map!.Bridges.Count;

    /// <summary>
    /// Returns the position on the map where a stage starts, or the map's height if there is no such stage.
    /// </summary>
    public float GetBridgeY(int stage) =>
        stage <= 0 ? 0
        : stage > _map!.Bridges.Count ? Content
        : TopOf(_map.Bridges[stage - 1]) + _visualSettings.BridgeVerticalOffset2;

    /// <summary>Scrolls a level to the middle of the view, but not beyond the ends of its stage.</summary>
    public void GoToLevel(int index, int stage, bool isAnimated, Action? onDone = null)
    {
        if (_map!.Levels.ElementAtOrDefault(index) is not { } level)
        {
            onDone?.Invoke();
            return;
        }
        if (isAnimated)
        {
            _animationSequence.SafeKill();
            _animationSequence = ScrollTo(GetPosition, MoveSeconds).OnDone(onDone);
            return;
        }
        JumpTo(GetPosition());
        onDone?.Invoke();

        float GetPosition()
        {
            var place = (Box)level.Node.Parent!;
            var y = level.Parent.Box.Offset.Y + place.Offset.Y + level.Parent.MapElementHeight * place.Anchors.Min.Y;
            var inStage = MathF.Max(MathF.Min(y - View / 2, GetBridgeY(stage + 1) - View), GetBridgeY(stage));
            // The first level after a bridge may be below the start of its stage, and has to be visible too.
            return ToScrollPosition(MathF.Min(inStage, y - LevelMargin));
        }
    }

    /// <summary>Scrolls to the end of the stage before the bridge.</summary>
    public void GoToBridge(int index) => JumpTo(ToScrollPosition(GetBridgeY(index) - View));

    /// <summary>Opens a bridge and scrolls to the next stage. Returns false if another bridge is opening.</summary>
    public bool RunUnlockAnimation(int bridgeIndex, Action? onDone)
    {
        if (_isAnimationPlaying)
            return false;
        _isAnimationPlaying = true;
        _scrollRect.Enabled = false;
        _onAnimationUnlockDone = onDone;
        _bridge = GetBridgeByIndex(bridgeIndex);
        _bridgePosTopY = TopOf(_bridge);
        _bridge.SetState(isUnlocked: true, isAnimated: true, OnBridgeStep);
        return true;
    }

    public void OnRotate(KivoScreenOrientation orientation, Action? onDone)
    {
        if (_map is null)
            return;
        _isRotation = true;
        foreach (var bridge in _map.Bridges)
        {
            bridge.OnRotate((orientation & KivoScreenOrientation.Landscape) != 0);
            bridge.ApplyScrollRectValues(_scrollRect.Box.Size, Content);
        }
        foreach (var node in _map.Nodes)
            node.OnOrientationChanged(orientation);
        RestoreScrollPosition();
        this.DelayFrames(
            () =>
            {
                _isRotation = false;
                RestoreScrollPosition();
                onDone?.Invoke();
            },
            2
        );
    }

    public void SetBridgesPercent(float percent, bool animated)
    {
        if (_map is null)
            return;
        foreach (var bridge in _map.Bridges)
            bridge.SetPercent(percent, animated);
    }

    /// <summary>Keeps the same position in the middle of the view while the window is resized.</summary>
    void ISizeHook.OnSizeChanged()
    {
        _viewHeight = View;
        if (_map is null)
            return;
        foreach (var bridge in _map.Bridges)
            bridge.ApplyScrollRectValues(_scrollRect.Box.Size, Content);
        _isResizing = true;
        JumpTo(ToScrollPosition(_middle - View / 2));
        _isResizing = false;
    }

    protected override void OnDestroyed()
    {
        if (_isSubscribed)
        {
            _scrollRect.Changed -= OnScrolled;
            ThemeManager.OnThemeChanged -= Recolor;
        }
        Clear();
    }

    private static float TopOf(MapStageBridge bridge) => bridge.RT.Offset.Y + bridge.MapElementHeight;

    /// <summary>
    /// Converts a position on the map to a scroll position from 0 to 1. Always 0 if the whole map fits into the view.
    /// </summary>
    private float ToScrollPosition(float y) => Content > View ? Math.Clamp(y / (Content - View), 0, 1) : 0;

    /// <summary>
    /// Scrolls with an animation. The target is computed again in each frame, because the tablet may be rotated
    /// meanwhile.
    /// </summary>
    private Tween ScrollTo(Func<float> position, float seconds)
    {
        var from = _scrollRect.Position.Y;
        return Tween
            .Value(0, 1, seconds, progress =>
            {
                _normalizedScrollPosition = from + (position() - from) * progress;
                RestoreScrollPosition();
            })
            .RealTime()
            .EndWith(this);
    }

    /// <summary>Scrolls without an animation. Does nothing while an animation is scrolling the map.</summary>
    private void JumpTo(float position)
    {
        if (_animationSequence is { Active: true })
            return;
        _scrollRect.Position = new(_scrollRect.Position.X, position);
        _normalizedScrollPosition = position;
        SetBridgesPercent(position, animated: false);
    }

    private void OnBridgeStep(MapStageBridge.StageBridgeAnimationState step)
    {
        if (step != MapStageBridge.StageBridgeAnimationState.LockerUnlock)
            return;
        _animationSequence = ScrollTo(
                () => ToScrollPosition(_bridgePosTopY - _visualSettings.BridgeVerticalOffset),
                _scrollAnimationDuration
            )
            .Ease(_scrollAnimationEase)
            .OnUpdate(() => _bridge!.SetPercentAnimated(_scrollRect.Position.Y))
            .OnDone(() =>
            {
                var done = _onAnimationUnlockDone;
                EndUnlock();
                done?.Invoke();
            });
    }

    private void EndUnlock()
    {
        if (_isAnimationPlaying && _scrollRect.Alive)
            _scrollRect.Enabled = true;
        _isAnimationPlaying = false;
        _onAnimationUnlockDone = null;
        _bridge = null;
    }

    private void OnScrolled()
    {
        var position = _scrollRect.Position.Y;
        if (!_isRotation)
            _normalizedScrollPosition = position;
        // Ignores scrolling by a resize. The view may already have its new size before OnSizeChanged is called.
        if (!_isResizing && _viewHeight == View)
            _middle = View / 2 - _holder.Offset.Y;
        SetBridgesPercent(position, animated: true);
    }

    private void RestoreScrollPosition() =>
        _scrollRect.Position = new Vector2(_scrollRect.Position.X, _normalizedScrollPosition);

    /// <summary>
    /// Changes the colours to the current theme. The map is not built again, so that its animations continue.
    /// </summary>
    private void Recolor()
    {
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
