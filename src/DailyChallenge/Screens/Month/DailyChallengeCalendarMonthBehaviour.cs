using System.Globalization;
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>A page of the calendar with a month's cup, name and days. Pages are reused for other months.</summary>
public sealed class DailyChallengeCalendarMonthBehaviour : Component, ISizeHook
{
    private const int DaysPerRow = 7;
    private const int CellCount = 42;
    private const float SelectionFadeSeconds = 0.2f;
    private const float WinAnimationSeconds = 0.8f;
    private const float SelectionGrowth = 4;
    private const float DayAnimationDelaySeconds = 0.005f;

    [Authored]
    private Box _content = null!;

    [Authored]
    private Box _cupRoom = null!;

    [Authored]
    private Box _floor = null!;

    [Authored]
    private Box _cupPlace = null!;

    [Authored]
    private Box _days = null!;

    [Authored]
    private Box _weekdays = null!;

    [Authored]
    private Image _sheet = null!;

    [Authored]
    private Label _weekdayTemplate = null!;

    [Authored]
    private DailyChallengeCalendarDay _starDayTemplate = null!;

    [Authored]
    private DailyChallengeCalendarDay _imageDayTemplate = null!;

    [Authored]
    private DailyChallengeCalendarMonthInfo _monthInfo = null!;

    [Authored]
    private Image _daySelectionImage = null!;

    /// <summary>Sparkles around every cup.</summary>
    [Authored]
    private Node _sparkles = null!;

    /// <summary>Additional sparkles around a cup that is won.</summary>
    [Authored]
    private Node _moreSparkles = null!;

    [Authored]
    private Group _backFlare = null!;

    private readonly List<DailyChallengeCalendarDay> _cells = [];
    private readonly List<Label> _daysShort = [];
    private DailyChallengeSettings Settings => field ??= DailyChallengeContext.Service<DailyChallengeSettings>();
    private LocalizationControllerBase Localization =>
        field ??= DailyChallengeContext.Service<LocalizationControllerBase>();
    private DailyChallengeCalendarDay? _selected;
    private bool _isCupAnimation;

    /// <summary>Raised when the player has selected another day.</summary>
    public event Action? DaySelected;

    [Authored]
    public DailyChallengeCupImage CupImage { get; private set; } = null!;
    public DailyChallengeCalendarMonthData Data { get; private set; } = null!;

    /// <summary>The day that the play button starts.</summary>
    public DailyChallengeCalendarDayData? SelectedDay => _selected?.Data ?? Data.Days.Find(day => day.Date is not null);

    /// <param name="lastPlayedDay">
    /// The day that the player has just played, or null. If it is set, the player's earlier selection is ignored.
    /// </param>
    public void SetData(DailyChallengeCalendarMonthData data, DateTime? lastPlayedDay)
    {
        var chosen = Data != data || lastPlayedDay is not null ? null : _selected?.Data.Date;
        Data = data;
        if (_cells.Count == 0)
            Build();
        LayOut();
        ShowDays(chosen ?? data.FindDayToSelect(lastPlayedDay));
        UpdateCupColor();
        _backFlare.Opacity = data.IsCompletedMonth ? 0.55f : 0.3f;
    }

    /// <summary>
    /// Releases the cup and resets the selection, so that the page selects an open day when it is shown again.
    /// </summary>
    public void OnHidden()
    {
        LoadOrReleaseCup(false);
        _selected = null;
    }

    /// <summary>Loads or releases the picture of the cup. Only the visible page needs it.</summary>
    public void LoadOrReleaseCup(bool isRequired)
    {
        if (isRequired)
            CupImage.LoadCupSprite(Data.Month);
        else
            CupImage.Unload();
    }

    public Box? CellOf(DateTime date) => _cells.Find(cell => cell.Data.Date == date.Date)?.Box;

    /// <summary>Shows a day as completed after the animation of its star, and selects the next open day.</summary>
    public void UpdateDayStateAfterStarAnimation(DateTime date)
    {
        if (Data.Days.Find(day => day.Date == date.Date) is { } day)
            day.IgnoreProgressForAnimation = false;
        ShowDays(Data.FindDayToSelect(lastPlayedDay: null));
    }

    /// <summary>Plays the animation for a completed month, in which one day after another grows and shrinks.</summary>
    public IEnumerator<Wait> CupAnimation()
    {
        _isCupAnimation = true;
        foreach (var cell in _cells)
        {
            yield return Wait.Seconds(DayAnimationDelaySeconds);
            if (cell.Data.Date is not null)
                cell.ShowWinAnimation(WinAnimationSeconds);
            if (cell.IsSelected)
                DailyChallengeCalendarDay.AnimatePulse(_daySelectionImage.Box, SelectionGrowth, WinAnimationSeconds);
        }
        yield return Wait.Seconds(WinAnimationSeconds);
    }

    public void EnableCupAfterCupAnimation()
    {
        _isCupAnimation = false;
        UpdateCupColor();
        CupImage.SetCupObjectActive(true);
    }

    void ISizeHook.OnSizeChanged()
    {
        if (Data is not null)
            LayOut();
    }

    protected override void OnDestroyed() => Localization.OnLanguageChange -= UpdateShortDays;

    private void Build()
    {
        var template = Settings.UseCustomImagesForDays ? _imageDayTemplate : _starDayTemplate;
        for (var i = 0; i < CellCount; i++)
        {
            var cell = template.Copy(_days);
            cell.Node.Active = true;
            cell.Clicked += OnDayClick;
            _cells.Add(cell);
        }
        for (var i = 0; i < DaysPerRow; i++)
        {
            var name = _weekdayTemplate.Copy(_weekdays);
            name.Node.Active = true;
            _daysShort.Add(name);
        }
        UpdateShortDays();
        Localization.OnLanguageChange += UpdateShortDays;
    }

    /// <summary>
    /// Updates the names of the weekdays. The keys of the Arabic names are in reverse order, because the page is
    /// mirrored.
    /// </summary>
    private void UpdateShortDays()
    {
        var first = (int)DailyChallengeCalendarDataController.GetFirstDayOfWeek();
        for (var i = 0; i < DaysPerRow; i++)
        {
            var day = (first + i) % DaysPerRow;
            var key = string.Create(
                CultureInfo.InvariantCulture,
                $"dc_short_{(Localization.IsArabic() ? DaysPerRow - day : day + 1)}"
            );
            _daysShort[i].Text = Localization.PrepareForLabel(Localization.GetValueByKey(key));
        }
    }

    private void ShowDays(DateTime? selected)
    {
        _selected = null;
        _daySelectionImage.Node.Active = false;
        for (var i = 0; i < CellCount; i++)
        {
            var day = i < Data.Days.Count ? Data.Days[i] : new(null, 0, Data.ColorConfig);
            _cells[i].SetData(day, day.Date is not null && day.Date == selected);
            if (_cells[i].IsSelected)
                MoveSelection(_cells[i], animated: false);
        }
        _monthInfo.UpdateProgress(Data, Settings.UseCustomImagesForDays);
    }

    private void OnDayClick(DailyChallengeCalendarDay cell)
    {
        _selected?.Select(false);
        cell.Select(true);
        MoveSelection(cell, animated: true);
        DaySelected?.Invoke();
    }

    private void MoveSelection(DailyChallengeCalendarDay cell, bool animated)
    {
        _selected = cell;
        _daySelectionImage.Node.Active = true;
        _daySelectionImage.Node.SetParent(cell.Box);
        // Draws the selection behind the star or picture of a won day, so that only the rim of the selection is
        // visible.
        _daySelectionImage.Node.Index = 0;
        _daySelectionImage.Box.Offset = default;
        if (animated)
            _daySelectionImage.FadeTo(1, SelectionFadeSeconds).From(0f);
    }

    private void UpdateCupColor()
    {
        if (_isCupAnimation)
            return;
        var isWon = Data is { IsCompletedMonth: true, IsAwardReceived: true };
        if (ThemeManager.GetColorStatic(isWon ? "cup_unlocked" : "cup_locked", out var color))
            CupImage.SetColor(color);
        _moreSparkles.Active = isWon;
        if (!ThemeManager.GetColorStatic(isWon ? "win_screen_flares_color" : "calendar_sparkle", out var sparkle))
            return;
        foreach (var one in _sparkles.Children)
            one.Get<Image>()!.Color = sparkle;
    }

    private void LayOut()
    {
        var place = MonthLayout.For(Box.Size);
        _content.ExtraSize = place.Size;
        _content.Scale = new Vector2(place.Scale);
        PlaceAt(_sheet.Box, place.SheetX, place.SheetY, place.SheetWidth, place.SheetHeight);
        _sheet.Rounded = place.IsWide ? Corners.All : Corners.Top;
        _sheet.Radius = place.SheetRadius;
        if (ThemeManager.GetColorStatic(place.IsWide ? "Background2" : "back_calendar_month", out var sheet))
            _sheet.Color = sheet;
        PlaceAt(_cupRoom, place.CupAreaX, place.HeaderY, place.CupAreaWidth, place.CupBottom - place.HeaderY);
        _floor.Offset = new(0, -place.FloorY);
        _floor.ExtraSize = new(place.FloorWidth, place.FloorHeight);
        _cupPlace.ExtraSize = new(place.CupSize);
        var (width, row) = (place.ColumnWidth, place.RowHeight);
        for (var i = 0; i < DaysPerRow; i++)
            _daysShort[i].Box.Offset = new((i - 3) * width, 0);
        for (var i = 0; i < CellCount; i++)
            _cells[i].Box.Offset = new((i % DaysPerRow - 3) * width, -(i / DaysPerRow + 0.5f) * row);
    }

    private static void PlaceAt(Box box, float x, float y, float width, float height)
    {
        box.Place(Edge.Left, x, width);
        box.Place(Edge.Top, y, height);
    }
}
