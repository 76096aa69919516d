namespace KivoChess.LiveOps;

/// <summary>From where the event's screen is opened.</summary>
[Flags]
public enum LiveOpsScreenPlacement
{
    Tutorial = 1, RewardPopup = 2, GameScreen = 4, WinScreen = 8, Banner = 16, LoseScreen = 32, Deeplink = 64,

    /// <summary>Who comes from a level may find that the event has ended meanwhile, and is led out again.</summary>
    LosePlacements = RewardPopup | GameScreen | WinScreen | LoseScreen,
}

/// <summary>What the event's screen, and its introduction, are opened with.</summary>
public sealed class EventScreenSettings
{
    /// <summary>For reports only.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }
    public LiveOpsScreenPlacement OpenPlacement { get; init; }

    /// <summary>The postcard to show first; -1 leaves that to the screen.</summary>
    public int CurrentPage { get; set; } = -1;

    /// <summary>The introduction opened by itself, for somebody who sees such an event for the first time.</summary>
    public bool IsOnBoarding { get; init; }

    /// <summary>The page of the introduction to begin with.</summary>
    public int TargetTutorialPage { get; init; }
}
