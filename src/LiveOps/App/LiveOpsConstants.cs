namespace KivoChess.LiveOps;

public static class LiveOpsConstants
{
    /// <summary>Version that is assumed for saved progress without a version.</summary>
    public const string FirstModuleVersion = "1.0.0";
    public const string Version = "3.0.3";

    /// <summary>Name of the A/B test that gives players different events.</summary>
    public const string AbTest = "ab_liveops_event";

    /// <summary>Hour at which a new day begins when the days since the installation are counted.</summary>
    public const int EventStartHour = 7;

    /// <summary>Seconds after the end of an event in which its finish popup can still be shown.</summary>
    public const int ShowFinishUiTime = 172_800;

    /// <summary>Seconds after the installation in which a player counts as new.</summary>
    public const int OldUserTime = 1_209_600;

    /// <summary>Name of the folder with the packs.</summary>
    public const string SaveDirectory = "com.kivolane.liveops";
    public const string DateTimeServerFormat = "yyyy-MM-ddTHH:mm:ssZ";

    public const string SoundKeyClick = "lo_click";
    public const string SoundKeyTrophy = "lo_trophy";
    public const string SoundKeyWin = "lo_win";

    /// <summary>Name under which an event's texts are added to those of the game.</summary>
    public const string LocalizationKey = "liveops";

    /// <summary>Name of the banner's texts, which are loaded first and removed when all texts are loaded.</summary>
    public const string LocalizationBanner = "banner";

    /// <summary>Name under which all texts of an event are added together.</summary>
    public const string LocalizationFull = "full";

    /// <summary>Steps of the player's way into an event, as they are named in reports.</summary>
    public static class OnBoardingStep
    {
        public const string Banner = "1";
        public const string GeScreen = "2";
        public const string Tutorial = "3";
        public const string TutorialPrefix = "3.";
        public const string GameStart = "4";
        public const string GameFinish = "5";
        public const string GeScreenAgain = "6";
        public const int TotalSteps = 6;
    }
}
