namespace KivoChess.Offers;

public enum OpenReason
{
    /// <summary>A video was asked for, and there is none.</summary>
    no_ads = 0,
    /// <summary>The player is asked first.</summary>
    show_popup = 1,
}

/// <summary>Sounds that the popup asks for.</summary>
public enum SoundPlacement { click = 0 }

/// <summary>Texts that belong to no single reward. The names are the keys.</summary>
public enum RewardedLocalizationKeys { noads_title = 0, noads_tryagain_button = 1, noads_cancel_button = 2, noads_loadingad_button = 3, rewarded_rewards_count_mask = 4 }

/// <summary>Colours that code asks for. The names are the keys; templates name the popup's other colours themselves.</summary>
public enum RewardedThemeColorsKey { rw_main = 0, rw_main_disabled = 1, rw_callout = 2, rw_callout_disabled = 3 }

public static class RewardedConstants
{
    /// <summary>With 1, the popup for missing videos tries again by itself as soon as it is open.</summary>
    public const string ImmediateShowAttemptKey = "immediate_cash_attempt";
    public const int ImmediateShowAttemptDefault = 0;
}
