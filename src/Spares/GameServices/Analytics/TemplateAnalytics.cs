namespace KivoChess.GameServices;

/// <summary>What a hint button offered when it was pressed.</summary>
public enum HintButtonAnalyticsState
{
    Active,
    HintsCounted,
    HintsAds,
    NoAds,
    NoInternet,
}

public static class TemplateAnalytics
{
    /// <summary>
    /// Sends nothing, because this game has no boosters. Throws for `Active`, because a button in this state cannot be
    /// pressed.
    /// </summary>
    public static void SendGameBoosterUse(int levelId, HintButtonAnalyticsState hintState)
    {
        if (hintState is < HintButtonAnalyticsState.HintsCounted or > HintButtonAnalyticsState.NoInternet)
            throw new ArgumentOutOfRangeException(nameof(hintState), hintState, $"Level {levelId}");
    }
}
