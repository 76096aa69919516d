/*
 * Holds fixed strings that separate pieces of code have to agree on: the names under which screens
 * are reported, the beginnings of links that open the app, and keys of win screen texts.
 * WindowsManagersResolver checks the name of the last screen against one of them, and
 * DeepLinkHelper accepts a link only if it begins with the scheme.
 */
namespace KivoChess.GameServices;

public static class Constants
{
    /// <summary>Names of the app's windows in reports and for ads.</summary>
    public static class ScreenId
    {
        /// <summary>
        /// LastRegisteredScreenId turns exactly this name into an empty string, so a splash window
        /// has to report it unchanged.
        /// </summary>
        public const string Splash = "splash_window";
        public const string MainScreen = "main_screen";
        public const string GameScreen = "game_screen";
        public const string WinScreen = "win_screen";
        public const string LoseScreen = "lose_screen";
        public const string DrawScreen = "draw_screen";
        public const string TutorialCompletedScreen = "tutorial_completed_screen";
        public const string Settings = "settings";
        public const string About = "about";
        public const string NoInternet = "no_internet";
        public const string SelectDifficulty = "select_difficulty";
        public const string SkipTutorial = "skip_tutorial_popup";
        public const string AreYouSurePopup = "are_you_sure_popup";
        public const string GameOptionsDialog = "game_options";
        public const string RoundEnd = "round_end";
        public const string DifficultyUnlockedPopup = "difficulty_popup";
    }

    /// <summary>Links in ads that open the game.</summary>
    public static class Ads
    {
        /// <summary>
        /// Includes the separator, so the links below only append a word. DeepLinkHelper ignores
        /// case when it compares this prefix.
        /// </summary>
        public const string DeepLinkScheme = "zuridozodududadoveza://";
        public const string DeepLinkUniversal = DeepLinkScheme + "universal";
        public const string DeepLinkLiveops = DeepLinkScheme + "liveops";
    }

    public static class Localization
    {
        public const string WinScreenNextLevelTitleKey = "win_screen_next_level";
        public const string WinScreenMainTitleKey = "win_screen_main";
        public const string WinScreenContinueTitleKey = "win_screen_continue";
    }
}
