namespace KivoChess.DailyChallenge;

// The names of these values are sent in reports.

/// <summary>Screen from which the calendar was opened.</summary>
public enum ShowCalendarPlacement
{
    banner = 0,
    start_screen = 1,
    game_screen = 2,
    win_screen = 3,
    awards = 4,
}

public enum LoadingState
{
    loading = 0,
    ready = 1,
    local = 2,
}

/// <summary>How the player moved to another month.</summary>
public enum CalendarMoving
{
    swipe = 0,
    arrow_tap = 1,
    show_calendar = 2,
}

public enum SelectedDay
{
    current = 0,
    past = 1,
}

public enum SelectedDayState
{
    @new = 0,
    inprogress = 1,
    completed = 2,
}

/// <summary>Screen from which a level was started.</summary>
public enum PlayClickSource
{
    action_sheet = 0,
    banner = 1,
    calendar = 2,
    win_screen = 3,
    lose_screen = 4,
}

public enum PlayClickType
{
    start = 0,
    restart = 1,
}

public enum LoseScreenAction
{
    restart = 0,
    calendar = 1,
    back = 2,
}

public enum ErrorType
{
    dc_content = 0,
    cup = 1,
    os = 2,
}

public enum ToastScreen
{
    cup = 0,
    calendar = 1,
}

public enum PopupReason
{
    no_internet = 0,
    no_content = 1,
    incorrect_date = 2,
}

public enum ErrorCode
{
    CantParseServerTime = 1,
    WriteToFile = 2,
    ApplyUpdates = 3,
    DeleteFile = 4,
    ContentIsNotValid = 5,
    CantParseContent = 6,
    CantParseCdn = 7,
    EmptyCdnList = 8,
    NoExpectedData = 9,
}
