using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Clouds on both sides of a bridge. They hide the next stage while the bridge is locked. After that, they open and
/// close as the player scrolls.
/// </summary>
[PackSafe]
public sealed class CloudsController : Component
{
    public enum ViewState
    {
        None = 0,
        Locked = 1,
        Mid = 2,
        Unlocked = 3,
    }

    /// <summary>Width of the clouds on one side, measured from the middle, in units.</summary>
    private const float SideCloudsWidth = 700;

    private const float JumpSeconds = 0.01f;
    private const float CatchUpSeconds = 0.3f;

    /// <summary>Clouds at the left.</summary>
    [Authored]
    private Box _cloudsLeft = null!;

    /// <summary>Clouds at the right, which always mirror the left ones.</summary>
    [Authored]
    private Box _cloudsRight = null!;

    [Authored]
    private List<Image> _transparentClouds = [];

    [Authored]
    private List<Image> _solidClouds = [];

    [Authored]
    private float _lockedPos;

    [Authored]
    private float _unlockedPosPhone = -72.5f;

    [Authored]
    private float _unlockedPosTablet = -100;

    [Authored]
    private float _unlockedPosTablet_Landscape = -163;

    /// <summary>
    /// Position of the bridge in the view at which the clouds start to open, as a fraction from the top.
    /// </summary>
    [Authored]
    private float _percentScreenTopPhone = 0.06f;

    /// <summary>
    /// Position of the bridge in the view at which the clouds are fully open, as a fraction from the top.
    /// </summary>
    [Authored]
    private float _percentScreenBottomPhone = 1;

    [Authored]
    private float _percentScreenTopTablet = 0.04f;

    [Authored]
    private float _percentScreenBottomTablet = 1;

    [Authored]
    private float _percentScreenTopTabletLandscape = 0.04f;

    [Authored]
    private float _percentScreenBottomTabletLandscape = 1;

    private bool _isUnlocked;
    private bool _isTablet;
    private bool _isLandscape;
    private ViewState _viewState;
    private float _topPercent;
    private float _bottomPercent;
    private float _targetX;
    private float _remainingDistance;
    private Tween? _move;

    public void Setup(bool isUnlocked, bool isTablet, bool isLandscape, Color transparent, Color solid)
    {
        _isTablet = isTablet;
        _isLandscape = isLandscape;
        SetColors(transparent, solid);
        SetState(isUnlocked);
        MoveTo(_lockedPos, 0);
    }

    public void SetColors(Color transparent, Color solid)
    {
        foreach (var cloud in _transparentClouds)
            cloud.Color = transparent;
        foreach (var cloud in _solidClouds)
            cloud.Color = solid;
    }

    public void SetState(bool isUnlocked) => _isUnlocked = isUnlocked;

    /// <summary>Stretches the clouds if the view is wider than both sides together.</summary>
    public void StretchToWidth(float viewWidth)
    {
        var stretch = MathF.Max(viewWidth / 2 / SideCloudsWidth, 1);
        foreach (var bank in (Box[])[_cloudsLeft, _cloudsRight])
            bank.Scale = new(MathF.CopySign(stretch, bank.Scale.X), bank.Scale.Y);
    }

    public void OnRotate(bool isLandscape)
    {
        _isLandscape = isLandscape;
        _viewState = ViewState.None;
    }

    /// <param name="percent">Scroll position of the map, from 0 at the bottom to 1 at the top.</param>
    public void SetPercent(float percent, bool animated)
    {
        if (!_isUnlocked)
            return;
        var open = GetPos(isUnlocked: true);
        if (percent > _bottomPercent)
        {
            if (_viewState == ViewState.Unlocked)
                return;
            _viewState = ViewState.Unlocked;
            MoveTo(open, animated ? JumpSeconds : 0);
        }
        else if (percent < _topPercent)
        {
            if (_viewState == ViewState.Locked)
                return;
            _viewState = ViewState.Locked;
            MoveTo(_lockedPos, JumpSeconds);
        }
        else
        {
            var closed =
                _topPercent == _bottomPercent
                    ? 0
                    : Math.Clamp((percent - _bottomPercent) / (_topPercent - _bottomPercent), 0, 1);
            var targetX = open + closed * (_lockedPos - open);
            if (_viewState == ViewState.Mid)
                SetTarget(targetX);
            else
                MoveTo(targetX, CatchUpSeconds);
            _viewState = ViewState.Mid;
        }
    }

    /// <param name="selfPoint">Position of the bridge's lower edge on the map.</param>
    public void ApplyScrollRectValues(float viewHeight, float contentHeight, float selfPoint)
    {
        var (top, bottom) = GetScreenPercents();
        // 1 avoids a division by 0 if the whole map fits into the view.
        var hidden = MathF.Max(contentHeight - viewHeight, 1);
        _topPercent = (selfPoint - viewHeight + top * viewHeight) / hidden;
        _bottomPercent = (selfPoint - viewHeight + bottom * viewHeight) / hidden;
    }

    public float GetPos(bool isUnlocked) =>
        isUnlocked ? SelectByDevice(_unlockedPosPhone, _unlockedPosTablet, _unlockedPosTablet_Landscape) : _lockedPos;

    public (float Top, float Bottom) GetScreenPercents() =>
        (
            SelectByDevice(_percentScreenTopPhone, _percentScreenTopTablet, _percentScreenTopTabletLandscape),
            SelectByDevice(_percentScreenBottomPhone, _percentScreenBottomTablet, _percentScreenBottomTabletLandscape)
        );

    public float SelectByDevice(float phone, float tablet, float tabletLandscape) =>
        !_isTablet ? phone
        : _isLandscape ? tabletLandscape
        : tablet;

    public void CloseLogic() => _move.SafeKill();

    private void MoveTo(float targetX, float seconds)
    {
        _move.SafeKill();
        _remainingDistance = seconds > 0 ? _cloudsLeft.Offset.X - targetX : 0;
        SetTarget(targetX);
        if (_remainingDistance == 0)
            return;
        _move = Tween
            .Value(_remainingDistance, 0, seconds, distance =>
            {
                _remainingDistance = distance;
                SetTarget(_targetX);
            })
            .RealTime()
            .EndWith(this);
    }

    /// <summary>
    /// Moves the clouds with the scrolling map. During an animation, they keep their remaining distance to the new
    /// position.
    /// </summary>
    private void SetTarget(float targetX)
    {
        _targetX = targetX;
        _cloudsLeft.SetAnchoredPositionX(targetX + _remainingDistance);
        _cloudsRight.SetAnchoredPositionX(-targetX - _remainingDistance);
    }
}
