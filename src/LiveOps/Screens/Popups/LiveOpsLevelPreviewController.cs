using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Content and position of a preview.</summary>
/// <param name="Target">Button of the level.</param>
/// <param name="AdditionalTarget">The part of the button that the preview points at.</param>
/// <param name="AreaRt">The area that the preview must not leave.</param>
/// <param name="Scale">Scale of the button.</param>
/// <param name="IsNewLevel">Whether the player has not started the level yet.</param>
public sealed record LevelPreviewData(
    LiveOpsLevel Level,
    Box Target,
    Box AdditionalTarget,
    Box AreaRt,
    float Scale,
    bool IsNewLevel
)
{
    public bool IsSubscribed { get; set; }
}

/// <summary>
/// A card beside a level, with a picture of the chess position from which the level starts. <see cref="SetData"/>
/// chooses the level, and <see cref="ChangeView"/> shows its card.
/// </summary>
[PackSafe]
public class LiveOpsLevelPreviewController : Component
{
    private const float Epsilon = 0.001f;

    /// <summary>How far the card may extend above its area.</summary>
    private const float MaxOverhang = 24;

    [Authored]
    protected Box _previewRt = null!;

    [Authored]
    private Box _arrowRt = null!;

    [Authored]
    protected Image _previewImage = null!;

    [Authored]
    private Group _canvasGroup = null!;

    [Authored]
    private float _hideDuration = 0.2f;

    [Authored]
    private float _showDuration = 0.33f;

    /// <summary>Distance between the card and a level that the player has not started.</summary>
    [Authored]
    private float _offsetClean = 4;

    /// <summary>Distance between the card and a level with a progress ring.</summary>
    [Authored]
    private float _offsetWithProgress = 2;

    [Authored]
    private Button _button = null!;

    /// <summary>Large card outside the area, which is used if there is a place for it.</summary>
    [Authored]
    protected Box? _besideRt;

    [Authored]
    protected Image? _besideImage;

    [Authored]
    private Button? _besideButton;

    private Tween? _alphaTween;
    private LevelPreviewData? _target;
    private float _alpha;
    private bool _isDirty;

    protected LevelPreviewData? Current { get; private set; }
    protected LiveOpsController? LiveOpsController { get; private set; }

    public bool IsShown => MathF.Abs(_alpha - 1) < Epsilon;
    public int Stage => Current?.Level.Stage ?? -1;
    public LiveOpsLevel? Level => Current?.Level;

    /// <summary>Place of the large card, or null if the screen has no room for it.</summary>
    public LargePreviewPlace? LargeCardPlace { get; set; }

    /// <summary>Whether the large card is used, which covers no level.</summary>
    public bool IsLargeCardUsed => _besideRt is not null && LargeCardPlace is not null;

    public event Action OnClick
    {
        add
        {
            _button.Clicked += value;
            _besideButton?.Clicked += value;
        }
        remove
        {
            _button.Clicked -= value;
            _besideButton?.Clicked -= value;
        }
    }

    public void Initialize()
    {
        _alpha = _canvasGroup.Opacity;
        LiveOpsController = LiveOpsContext.GetInstance<LiveOpsController>();
        HideAnimation(animated: false);
    }

    public void OnScreenShow(Node screen) => Node.SetParent(screen);

    public virtual void OnScreenHide()
    {
        _target = null;
        Current = null;
        UnloadPreviews();
    }

    /// <summary>Sets the level for the next call of <see cref="ChangeView"/>.</summary>
    public virtual void SetData(
        LiveOpsLevel level,
        Box parent,
        Box target,
        Box additionalTarget,
        float targetScale,
        bool isNewLevel
    )
    {
        _target = new(level, target, additionalTarget, parent, targetScale, isNewLevel);
        _isDirty = true;
    }

    public void ChangeView(bool animated, Action? callback = null)
    {
        SetAlpha(show: false, animated, 0, () =>
        {
            ChangeViewInternal();
            if (animated)
                ShowAnimation(animated: true, callback);
            else
                SetAlpha(show: true, animated: false, 0, callback);
        });
    }

    public void ShowAnimation(bool animated, Action? callback = null, float delay = 0)
    {
        if (_isDirty)
            return;
        SetAlpha(show: true, animated, delay, callback);
        UpdatePosition();
    }

    public virtual void HideAnimation(bool animated, Action? callback = null) =>
        SetAlpha(show: false, animated, 0, callback);

    /// <summary>Updates the position now and in the next two frames, because the layout may still change.</summary>
    public virtual void UpdatePosition()
    {
        if (!Node.Active || Current is null)
            return;
        SetPosition();
        this.DelayFrames(SetPosition, 1);
        this.DelayFrames(SetPosition, 2);
    }

    protected virtual void SetPreviewData() { }

    protected virtual void UnloadPreviews() { }

    protected override void OnDeactivated() => HideAnimation(animated: false);

    protected override void OnDestroyed() => _alphaTween.SafeKill(complete: true);

    private void ChangeViewInternal()
    {
        _isDirty = false;
        if (_target is null || _target == Current)
            return;
        Current = _target;
        Node.SetParent(Current.AreaRt);
        SetPreviewData();
        UpdatePosition();
    }

    private void SetAlpha(bool show, bool animated, float delay, Action? callback)
    {
        _alphaTween.SafeKill(complete: true);
        _alphaTween.SafeKill(); // completing the old animation may have started another one
        _alpha = show ? 1 : 0;
        SetInputEnabled(false);
        if (animated)
            _alphaTween = _canvasGroup
                .FadeTo(_alpha, show ? _showDuration : _hideDuration)
                .Delay(delay)
                .RealTime()
                .OnDone(Done);
        else
            Done();

        void Done()
        {
            _canvasGroup.Opacity = show ? 1 : 0;
            if (show)
                SetInputEnabled(true);
            callback?.Invoke();
        }
    }

    /// <summary>Shows either the small or the large card.</summary>
    protected virtual void ShowCard()
    {
        _previewRt.Active = !IsLargeCardUsed;
        _besideRt?.Active = IsLargeCardUsed;
    }

    private void SetInputEnabled(bool isEnabled)
    {
        _canvasGroup.Interactable = isEnabled;
        _canvasGroup.TakesTouches = isEnabled;
    }

    private void SetPosition()
    {
        if (Current is not { AreaRt.Alive: true, AdditionalTarget.Alive: true } current)
            return;
        ShowCard();
        if (_besideRt is not null && LargeCardPlace is { } place)
        {
            _besideRt.Scale = new(place.Size / _besideRt.Size.X);
            _besideRt.Offset = place.Offset;
            return;
        }
        PlaceSmallCard(current);
    }

    private void PlaceSmallCard(LevelPreviewData current)
    {
        _previewRt.WorldPosition = current.AdditionalTarget.WorldPosition;
        var (card, area) = (_previewRt.Size.X / 2, current.AreaRt.Size.X / 2);
        var place = _previewRt.Offset;
        if (place.X - card < -area)
            place.X = card - area;
        else if (place.X + card > area)
            place.X = area - card;
        var gap =
            current.AdditionalTarget.Size.Y * 0.5f * current.Scale
            + (current.IsNewLevel ? _offsetClean : _offsetWithProgress);
        // Above the top row, the card would cover the header of the screen. There it is placed below the level, upside
        // down.
        var isBelow = place.Y + gap + _previewRt.Size.Y > current.AreaRt.Size.Y / 2 + MaxOverhang;
        place.Y += isBelow ? -gap : gap;
        (_previewRt.Turn, _previewImage.Node.Turn) = isBelow ? (180, 180) : (0, 0);
        _previewRt.Offset = place;
        _arrowRt.WorldPosition = _arrowRt.WorldPosition with { X = current.AdditionalTarget.WorldPosition.X };
    }
}

/// <summary>Shows previews from the event's level pack. They are released when the screen closes.</summary>
[PackSafe]
public sealed class LiveOpsInPackPreviewController : LiveOpsLevelPreviewController
{
    private const string PrePath = "preview/";
    private const string LargeSuffix = "-large";

    private readonly List<Picture> _previewSprites = [];

    protected override void SetPreviewData()
    {
        var path = PrePath + Current!.Level.LevelId;
        _previewImage.Picture = Load(path);
        if (ScreenUtils.IsTablet)
            _besideImage?.Picture = Load(path + LargeSuffix) ?? _previewImage.Picture;
    }

    /// <summary>Hides the card if the event has no picture for the level.</summary>
    protected override void ShowCard()
    {
        base.ShowCard();
        if (_previewImage.Picture is not null)
            return;
        _previewRt.Active = false;
        _besideRt?.Active = false;
    }

    private Picture? Load(string path)
    {
        var picture = LiveOpsController?.GetSpriteFromLevelsPack(path);
        if (picture is not null && !_previewSprites.Contains(picture))
            _previewSprites.Add(picture);
        return picture;
    }

    protected override void UnloadPreviews()
    {
        _previewImage.Picture = null;
        _besideImage?.Picture = null;
        foreach (var picture in _previewSprites)
            picture.Dispose();
        _previewSprites.Clear();
    }
}
