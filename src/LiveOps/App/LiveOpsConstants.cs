namespace KivoChess.LiveOps;

public static class LiveOpsConstants
{
    /// <summary>What records without a version were written by.</summary>
    public const string FirstModuleVersion = "1.0.0";
    public const string Version = "3.0.3";

    /// <summary>Players are tried out with different events.</summary>
    public const string AbTest = "ab_liveops_event";

    /// <summary>Days since the installation begin at this hour.</summary>
    public const int EventStartHour = 7;

    /// <summary>How many seconds after its end an event still takes its leave.</summary>
    public const int ShowFinishUiTime = 172_800;

    /// <summary>How many seconds after the installation a player no longer counts as new.</summary>
    public const int OldUserTime = 1_209_600;

    /// <summary>The folder of the packs.</summary>
    public const string SaveDirectory = "com.kivolane.liveops";
    public const string DateTimeServerFormat = "yyyy-MM-ddTHH:mm:ssZ";

    public const string SoundKeyClick = "lo_click", SoundKeyTrophy = "lo_trophy", SoundKeyWin = "lo_win";

    /// <summary>The texts of events, and the two sets of them: those of the banner come first, and go when all have come.</summary>
    public const string LocalizationKey = "liveops", LocalizationBanner = "banner", LocalizationFull = "full";

    /// <summary>The steps of a player into his first event, as reports count them.</summary>
    public static class OnBoardingStep
    {
        public const string Banner = "1", GeScreen = "2", Tutorial = "3", TutorialPrefix = "3.", GameStart = "4", GameFinish = "5", GeScreenAgain = "6";
        public const int TotalSteps = 6;
    }
}
