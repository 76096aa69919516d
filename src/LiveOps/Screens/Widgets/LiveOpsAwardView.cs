using KivoChess.Awards;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Shows the picture of an award. A light moves across the placeholder during loading, and an icon appears if the
/// picture cannot be loaded.
/// </summary>
[PackSafe]
public sealed class LiveOpsAwardView : Component
{
    /// <summary>
    /// Length of the moving light, relative to the picture's height. The light is tilted by 15 degrees, but has to
    /// cover the whole picture.
    /// </summary>
    private const float LightLengthFactor = 3.8637033f;

    /// <summary>Distance that the light moves to each side, relative to the picture's height.</summary>
    private const float LightDistanceFactor = 0.9659258f;

    /// <summary>Whether to show the award. Otherwise the picture of the template stays.</summary>
    [Authored]
    private bool _setAward = true;

    [Authored]
    private Image _awardImage = null!;

    [Authored]
    private Image? _noWifiIcon;

    [Authored]
    private Image? _skeletonImage;

    [Authored]
    private Node? _skeletonMask;

    [Authored]
    private Picture? _stubSprite;

    /// <summary>Scale of the placeholder's borders.</summary>
    [Authored]
    private float _stubPPUMultiplier = 1;

    [Authored]
    private string _stubColor = nameof(LiveOpsThemeColorsKey.lo_award_placeholder);

    [Authored]
    private float _animationOffset = 20;

    private Tween? _skeletonTween;
    private Picture? _award;
    private int _requestNumber;
    private bool _isActive;

    public void Show(uint awardId)
    {
        if (!_setAward)
            return;
        Hide();
        _isActive = true;
        ShowStubPicture();
        ShowSkeleton();
        // Only the picture of the last request is shown. Those of earlier requests are released.
        var asked = ++_requestNumber;
        if (AwardsManager.Instance is not { IsInitialized: true } awards)
            ShowPlaceholder();
        else
            awards.ProvideSprite(
                awardId,
                AwardResourceType.Thumbnail,
                picture =>
                {
                    if (_isActive && asked == _requestNumber && Alive)
                        ShowAward(picture);
                    else
                        awards.ReleaseSprite(picture);
                },
                () =>
                {
                    if (asked == _requestNumber)
                        ShowPlaceholder();
                }
            );
    }

    public void Hide()
    {
        if (!_setAward || !_isActive)
            return;
        _isActive = false;
        HideSkeleton();
        _noWifiIcon?.Enabled = false;
        HideAward();
    }

    protected override void OnDestroyed() => Hide();

    private void ShowStubPicture()
    {
        _awardImage.Picture = _stubSprite;
        _awardImage.Kind = ImageKind.Sliced;
        _awardImage.KeepAspect = false;
        _awardImage.BorderScale = _stubPPUMultiplier == 0 ? 1 : 1 / _stubPPUMultiplier;
        if (ThemeManager.GetColorStatic(_stubColor, out var color))
            _awardImage.Color = color;
    }

    private void ShowSkeleton()
    {
        _skeletonMask?.Active = true;
        if (_skeletonImage is null)
            return;
        _skeletonImage.Enabled = true;
        var (light, height) = (_skeletonImage.Box, _awardImage.Box.Size.Y);
        light.SetSize(Axis.Vertical, _animationOffset + height * LightLengthFactor);
        light.SetAnchoredPositionX(-height * LightDistanceFactor);
        _skeletonTween = light.OffsetXTo(height * LightDistanceFactor, 1).Repeat(-1).RealTime().EndWith(Node);
    }

    private void HideSkeleton()
    {
        _skeletonTween.SafeKill();
        _skeletonTween = null;
        _skeletonMask?.Active = false;
        _skeletonImage?.Enabled = false;
    }

    private void ShowPlaceholder()
    {
        if (!_isActive)
            return;
        HideSkeleton();
        _noWifiIcon?.Enabled = true;
    }

    private void ShowAward(Picture picture)
    {
        HideSkeleton();
        _noWifiIcon?.Enabled = false;
        _award = picture;
        _awardImage.Picture = picture;
        _awardImage.Kind = ImageKind.Plain;
        _awardImage.KeepAspect = true;
        _awardImage.BorderScale = 1;
        _awardImage.Color = Color.White;
    }

    private void HideAward()
    {
        if (_award is null)
            return;
        AwardsManager.Instance?.ReleaseSprite(_award);
        _award = null;
        if (_awardImage.Alive)
            ShowStubPicture();
    }
}
