using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// A day in the calendar. It shows its number, or if it is won, a star or the level's picture. Derived classes choose
/// between these two with <see cref="ShowCompleted"/>.
/// </summary>
public abstract class DailyChallengeCalendarDay : Component
{
    [Authored]
    private Button _button = null!;

    [Authored]
    private Group _canvasGroup = null!;

    [Authored]
    private Box _numbersParent = null!;

    [Authored]
    private Image _num1 = null!;

    [Authored]
    private Image _num2 = null!;

    [Authored]
    private Asset<DailyChallengeNumberSprites> _numbers;

    [Authored]
    private DailyChallengeCalendarDayProgressBar _progressBar = null!;

    /// <summary>Raised when the player taps a day that can be selected.</summary>
    public event Action<DailyChallengeCalendarDay>? Clicked;

    public DailyChallengeCalendarDayData Data { get; private set; } = null!;
    public bool IsSelected { get; private set; }

    /// <summary>
    /// Whether the day is in the future. A day that is already won is never locked, even if the player has travelled
    /// west and the day has not started there.
    /// </summary>
    public bool IsLocked => Data.Date > DailyChallengeTimeManager.Today && !Constants.IsDone(Data.Progress);

    public void SetData(DailyChallengeCalendarDayData data, bool isSelected)
    {
        Data = data;
        IsSelected = isSelected;
        _canvasGroup.Opacity = data.Date is null ? 0 : 1;
        _canvasGroup.Interactable = _canvasGroup.TakesTouches = data.Date is not null;
        if (data.Date is { } date)
            SetDate(date.Day);
        UpdateState();
    }

    public void Select(bool isSelected)
    {
        IsSelected = isSelected;
        UpdateState();
    }

    /// <summary>Plays the animation for a completed month, in which each day grows and shrinks.</summary>
    public void ShowWinAnimation(float duration) => AnimatePulse(AnimatedBox, WinAnimationGrowth, duration);

    public static void AnimatePulse(Box box, float growth, float duration) =>
        box.SizeTo(box.Size + new Vector2(growth), duration / 2).Ease(Eases.InOutCubic).Repeat(2, Repeat.Yoyo);

    private const float WinAnimationGrowth = 6;
    protected abstract Box AnimatedBox { get; }
    protected abstract void ShowCompleted(bool isDone);

    protected override void OnCreated() => _button.Clicked += OnClick;

    private void OnClick()
    {
        if (Data.Date is not null && !IsLocked && !IsSelected)
            Clicked?.Invoke(this);
    }

    protected void UpdateState()
    {
        if (Data.Date is null)
            return;
        var (colors, isDone) = (Data.ColorConfig, Data.LooksDone && !IsLocked);
        _button.IgnoresClicks = IsSelected || IsLocked;
        ShowCompleted(isDone);
        _numbersParent.Active = !isDone;
        _num1.Color = _num2.Color =
            IsSelected ? colors.ColorDaySelected
            : IsLocked ? colors.ColorDayLocked
            : colors.ColorDayUnlocked;
        if (!Data.IsStarted || IsLocked)
            _progressBar.Node.Active = false;
        else
            _progressBar.Show(
                Data.Progress,
                IsSelected ? colors.ColorProgressBarSelected : colors.ColorProgressBarDefault,
                IsSelected ? colors.ColorProgressBarBackSelected : colors.ColorProgressBarBackDefault
            );
    }

    /// <summary>Shows the day's number with one or two digits.</summary>
    private void SetDate(int day)
    {
        var digits = IsLocked ? _numbers.Value.NumbersDefaultSprites : _numbers.Value.NumbersBoldSprites;
        var isPair = day > 9;
        _num1.Picture = digits[isPair ? day / 10 : day];
        _num2.Picture = digits[day % 10];
        _num2.Node.Active = isPair;
        _num1.Box.Pivot = new(isPair ? 1 : 0.5f, 0.5f);
        _num1.Box.Offset = default;
    }
}

/// <summary>A day that shows a star when it is won.</summary>
public sealed class DailyChallengeCalendarDayStarBehaviour : DailyChallengeCalendarDay
{
    [Authored]
    private Image _imageCompletedBack = null!;

    [Authored]
    private Image _imageCompletedStar = null!;

    protected override Box AnimatedBox => _imageCompletedBack.Box;

    protected override void ShowCompleted(bool isDone) =>
        _imageCompletedBack.Node.Active = _imageCompletedStar.Node.Active = isDone;
}

/// <summary>A day that shows the picture of its level when it is won.</summary>
public sealed class DailyChallengeCalendarDayImageBehaviour : DailyChallengeCalendarDay
{
    [Authored]
    private Image _imageCompleted = null!;

    /// <summary>The star that is shown until the picture is loaded.</summary>
    [Authored]
    private Node _starPreview = null!;

    private IDailyChallengeLevelPreviewProvider? PreviewProvider =>
        field ??= DailyChallengeContext.GetInstance<IDailyChallengeLevelPreviewProvider>();
    private DateTime? _shown;

    protected override Box AnimatedBox => _imageCompleted.Box;

    protected override void ShowCompleted(bool isDone)
    {
        var date = isDone ? Data.Date : null;
        if (date != _shown)
        {
            ReleasePicture();
            _shown = date;
            if (date is { } day)
                PreviewProvider?.GetCalendarDayLevelPreview(day, picture => OnPictureLoaded(day, picture));
        }
        _imageCompleted.Node.Active = isDone && _imageCompleted.Picture is not null;
        _starPreview.Active = isDone && _imageCompleted.Picture is null;
    }

    protected override void OnDestroyed() => ReleasePicture();

    private void OnPictureLoaded(DateTime day, Picture? picture)
    {
        if (_shown != day || picture is null)
            return;
        _imageCompleted.Picture = picture;
        _imageCompleted.Node.Active = true;
        _starPreview.Active = false;
    }

    private void ReleasePicture()
    {
        if (_shown is { } day && _imageCompleted.Picture is not null)
            PreviewProvider?.UnloadSprite(day, _imageCompleted);
        _imageCompleted.Picture = null;
    }
}
