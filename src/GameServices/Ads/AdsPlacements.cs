/*
 * Names the occasions for ads twice, as numbers in an enum and as the strings that the native
 * module is given; nothing here converts one into the other.
 */
namespace KivoChess.GameServices;

/// <summary>
/// An unset value equals None, because that is zero.
/// </summary>
public enum AdPlacement
{
    None = 0,
    LevelStart = 1,
    GameOver = 2,
    GameProgress = 3,
    LevelContinue = 4,
}

/// <summary>Names under which the native ads module knows the occasions for ads.</summary>
public static class AdsPlacements
{
    public const string GameStartInterstitial = "game_start";
    public const string GameContinueInterstitial = "game_continue";
    public const string GameOverInterstitial = "game_over";
    public const string GameScreenProgress = "gamescreen_progress";
    public const string GameScreenProgressIsReadyFalse = "gamescreen_progress_is_ready_false";
    public const string GameScreenBannerBottom = "bottom";
    public const string GameHintRewarded = "game_hint";
    /// <summary>
    /// The text cannot be worked out from the constant's name: here GameOverRewarded stands for
    /// "game_more_moves". Renaming a constant is harmless to the module, changing its text is not.
    /// </summary>
    public const string GameOverRewarded = "game_more_moves";

    // Names that this game does not use.
    public const string None = "none";
    public const string GameRestartInterstitial = "game_restart";
    public const string GameWinInterstitial = "game_win";
    public const string GameOnProgressInterstitial = "interstitial_on_progress";
    public const string GameOnProgressIsReadyFalseInterstitial = "interstitial_on_progress_is_ready_false";
    public const string GameScreenBanner = "game_screen";
}
