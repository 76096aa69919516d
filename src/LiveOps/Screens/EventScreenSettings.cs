namespace KivoChess.LiveOps;

/// <summary>The place from which the event's screen was opened.</summary>
[Flags]
public enum LiveOpsScreenPlacement
{
    Tutorial = 1,
    RewardPopup = 2,
    GameScreen = 4,
    WinScreen = 8,
    Banner = 16,
    LoseScreen = 32,
    Deeplink = 64,

    /// <summary>
    /// All places that belong to a level. If the event has ended during the level, the screen closes again.
    /// </summary>
    LosePlacements = RewardPopup | GameScreen | WinScreen | LoseScreen,
}

/// <summary>Settings for the event's screen and its tutorial.</summary>
public sealed class EventScreenSettings
{
    /// <summary>Name of <see cref="OpenPlacement"/> in the reports.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }
    public LiveOpsScreenPlacement OpenPlacement { get; init; }

    /// <summary>Index of the postcard to show first, or -1 to let the screen choose.</summary>
    public int CurrentPage { get; set; } = -1;

    /// <summary>Whether the tutorial has opened by itself, because the player is new to this type of event.</summary>
    public bool IsOnBoarding { get; init; }

    /// <summary>Index of the first tutorial page to show.</summary>
    public int TargetTutorialPage { get; init; }
}
