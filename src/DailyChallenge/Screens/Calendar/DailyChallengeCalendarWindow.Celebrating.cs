using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// This part plays the animations after a won day: its star flies into the calendar, and a complete month gives the
/// player its cup.
/// </summary>
public sealed partial class DailyChallengeCalendarWindow
{
    // Phases of the star's animation. The star rests until the result screen has disappeared. The length of its sound
    // fits these times.
    private const float StarRestSeconds = 0.2f;
    private const float StarRiseSeconds = 0.2f;
    private const float StarFlightSeconds = 0.6f;

    /// <summary>The star from the result screen.</summary>
    [Authored]
    private DailyChallengeDayPrize _star = null!;

    /// <summary>Covers the calendar until the star starts to move.</summary>
    [Authored]
    private Image _coverImage = null!;

    [Authored]
    private Group _group = null!;

    private Sequence? _starFlySequence;
    private bool _isCupWindowClosed;

    private IEnumerator<Wait> UpdateDataAndShowAnimations(Action? onComplete)
    {
        Controller.DisableAutorotation();
        SetLocked(_completedDay is not null || Calendar.MonthIndicesForAnimation.Count > 0);
        if (_completedDay is { } date)
        {
            if (_settings.StarCorners is { } corners && GetCurrentMonth()?.CellOf(date) is { } cell)
            {
                StartStarFlight(corners, cell, date);
                yield return Wait.Until(() => _starFlySequence is null);
            }
            ShowCompletedDay(date);
        }
        int[] months = [.. Calendar.MonthIndicesForAnimation.OrderDescending()];
        Calendar.MonthIndicesForAnimation.Clear();
        foreach (var month in months)
        {
            GoToPage(month);
            yield return Wait.Until(() => !_pager.IsSliding);
            yield return Wait.NextFrame;
            if (GetCurrentMonth() is not { Data: { IsCompletedMonth: true, IsAwardReceived: false } } page)
                continue;
            // Disables rotation again, because the window of a previous cup has enabled it.
            Controller.DisableAutorotation();
            Unsubscribe(); // disables the input again, because closing the window of a previous cup has enabled it
            _manager.OnEscape = static () => { };
            _toasts.SuppressAll();
            // Saves the month now, because the page may show another month before the cup window opens, for example
            // after midnight.
            var celebrated = page.Data.Month;
            Sounds.PlaySound(DailyChallengeSoundType.CalendarMonthAnimation);
            yield return Wait.For(page.Start(page.CupAnimation()));
            onComplete?.Invoke();
            onComplete = null;
            yield return Wait.NextFrame;
            SetLocked(month != months[^1]); // stays locked only for the animation of another cup
            OpenCupWindow(page, celebrated);
            yield return Wait.Until(() => _isCupWindowClosed);
            page.EnableCupAfterCupAnimation();
        }
        Controller.EnableAutorotation();
        SetLocked(false);
        onComplete?.Invoke();
    }

    /// <summary>
    /// Makes the calendar ignore clicks and swipes during the animations. Otherwise an early click would be made before
    /// the cup's window opens.
    /// </summary>
    private void SetLocked(bool isLocked) => _group.TakesTouches = !isLocked;

    private void StartStarFlight(Vector2[] corners, Box cell, DateTime date)
    {
        Sounds.PlaySound(DailyChallengeSoundType.StarFlyAnimation);
        _star.Show(null);
        if (Controller.UseCustomImageForDays)
            DailyChallengeContext
                .GetInstance<IDailyChallengeLevelPreviewProvider>()
                ?.GetWinScreenLevelPreview(date, _star.Show);
        var star = _star.Box;
        star.Active = _coverImage.Node.Active = true;
        DailyChallengeUiUtils.PlaceAtCorners(star, corners);
        var (offset, size) = DailyChallengeUiUtils.GetOffsetAndSize(DailyChallengeUiUtils.GetRectCorners(cell), Box);
        _starFlySequence = new Sequence()
            .Then(_coverImage.FadeTo(0, StarRestSeconds + StarRiseSeconds).From(1f))
            .At(StarRestSeconds, star.OffsetYTo(star.Offset.Y + star.Size.Y / 4, StarRiseSeconds).Ease(Eases.OutCubic))
            .Then(star.OffsetTo(offset, StarFlightSeconds).Ease(Eases.InSine))
            .With(star.SizeTo(size * 0.74f, StarFlightSeconds).Ease(Eases.InSine));
        _starFlySequence.Finally(() =>
        {
            _starFlySequence = null;
            star.Active = _coverImage.Node.Active = false;
            ShowCompletedDay(date);
        });
    }

    /// <summary>Shows the day as completed when its star has arrived.</summary>
    private void ShowCompletedDay(DateTime date)
    {
        _completedDay = null;
        GetCurrentMonth()?.UpdateDayStateAfterStarAnimation(date);
        UpdatePlayButtonText();
    }

    /// <summary>Ends the star's animation at once, because the calendar is being resized or hidden.</summary>
    private void FinishStarFlight() => _starFlySequence?.Finish();

    private void OpenCupWindow(DailyChallengeCalendarMonthBehaviour page, DateTime month)
    {
        _isCupWindowClosed = false;
        DataController.UpdateAwardStateForMonth(month, true);
        DailyChallengeAnalytics.DailyChallengeCupGot(DataController.GetCompletedCupsCount(), month, App.UserLevel);
        _manager.Open<DailyChallengeCupWindow, DailyChallengeCupWindowSettings>(
            new(
                month,
                page.Data.Month == month ? page.CupImage.Image.Picture : null,
                DailyChallengeUiUtils.GetRectCorners(page.CupImage.Image.Box),
                () => page.CupImage.SetCupObjectActive(false),
                () => _isCupWindowClosed = true
            ),
            isPopup: true
        );
    }
}
