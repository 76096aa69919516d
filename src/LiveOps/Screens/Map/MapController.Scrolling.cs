using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>This part scrolls the map, and keeps its position while the window is resized.</summary>
public sealed partial class MapController : ISizeHook
{
    private const float MoveSeconds = 0.3f;

    /// <summary>
    /// Smallest distance between a level and the lower edge of the view after scrolling to the level.
    /// </summary>
    private const float LevelMargin = 82;

    private bool _isRotation;
    private bool _isResizing;
    private float _normalizedScrollPosition;

    /// <summary>Height of the view at the last resize.</summary>
    private float _viewHeight;

    /// <summary>Position on the map that the player sees in the middle of the view.</summary>
    private float _middle;

    /// <summary>Position on the map that was in the middle of the view after the game scrolled it last.</summary>
    private float _middleAfterMove;

    /// <summary>Whether the player has scrolled the map since the game last did.</summary>
    public bool HasPlayerScrolled => MathF.Abs(_middle - _middleAfterMove) > 1;

    private float View => _scrollRect.Box.Size.Y;
    private float Content => _holder.Size.Y;
    private float MiddleOfView => View / 2 - _holder.Offset.Y;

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
            // In a window, the last levels are shown with the whole goal if possible. Otherwise the remaining time
            // would cover the star above it.
            if (_isTablet && stage == _map.Bridges.Count && y - LevelMargin >= Content - View)
                return 1;
            // The first level after a bridge may be below the start of its stage, and has to be visible too.
            return ToScrollPosition(MathF.Min(inStage, y - LevelMargin));
        }
    }

    /// <summary>Scrolls to the end of the stage before the bridge.</summary>
    public void GoToBridge(int index) => JumpTo(ToScrollPosition(GetBridgeY(index) - View));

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
                RememberMove();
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
        if (!_isResizing)
            RememberMove();
        SetBridgesPercent(position, animated: false);
    }

    /// <summary>
    /// Has to be called after each movement by the game, because a disabled scroll area does not report any.
    /// </summary>
    private void RememberMove()
    {
        _middle = MiddleOfView;
        _middleAfterMove = _middle;
    }

    private void OnScrolled()
    {
        var position = _scrollRect.Position.Y;
        if (!_isRotation)
            _normalizedScrollPosition = position;
        // Ignores scrolling by a resize. The view may already have its new size before OnSizeChanged is called.
        if (!_isResizing && _viewHeight == View)
            _middle = MiddleOfView;
        SetBridgesPercent(position, animated: true);
    }

    private void RestoreScrollPosition() =>
        _scrollRect.Position = new Vector2(_scrollRect.Position.X, _normalizedScrollPosition);
}
