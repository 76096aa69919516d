namespace KivoChess.Offers;

public enum OpenReason
{
    /// <summary>A video was requested, but there is none.</summary>
    no_ads = 0,

    /// <summary>The player is asked before the video.</summary>
    show_popup = 1,
}

/// <summary>Sounds that the popup requests.</summary>
public enum SoundPlacement
{
    click = 0,
}

/// <summary>Texts that all rewards share. Their names are the keys.</summary>
public enum RewardedLocalizationKeys
{
    noads_title = 0,
    noads_tryagain_button = 1,
    noads_cancel_button = 2,
    noads_loadingad_button = 3,
    rewarded_rewards_count_mask = 4,
}

/// <summary>
/// Colours that are set in code. Their names are the keys. Other colours of the popup are set in its templates.
/// </summary>
public enum RewardedThemeColorsKey
{
    rw_main = 0,
    rw_main_disabled = 1,
    rw_callout = 2,
    rw_callout_disabled = 3,
}

public static class RewardedConstants
{
    /// <summary>Key of a remote value. With 1, the popup for missing videos tries again as soon as it opens.</summary>
    public const string ImmediateShowAttemptKey = "immediate_cash_attempt";
    public const int ImmediateShowAttemptDefault = 0;
}
