using KivoChess.Core;

namespace KivoChess.Offers;

/// <summary>
/// State of an offer. Every offer ends with <see cref="FinallyDone"/>, or reports only an <see cref="Error"/>.
/// </summary>
public enum RewardedState
{
    SceneLoaded = 0,
    PopupShown = 1,
    ShownAd = 2,

    /// <summary>The player has earned the reward. Reported once.</summary>
    CompletedAd = 3,
    ClosedAd = 4,
    ClosedPopup = 5,
    SceneUnloaded = 6,
    FinallyDone = 7,
    Error = 8,
}

/// <param name="count">Number of rewards, only with <see cref="RewardedState.CompletedAd"/>.</param>
/// <param name="fallbackData">Description of the problem, only with <see cref="RewardedState.Error"/>.</param>
/// <param name="additionalData">
/// Reason for a reward without a video, only with <see cref="RewardedState.CompletedAd"/>.
/// </param>
public delegate void RewardCallback(
    RewardedState state,
    int count,
    IFallbackData? fallbackData,
    RewardedAdditionalData? additionalData
);

/// <param name="IsFreeKey">Whether this reward currently needs no video.</param>
/// <param name="IsFreeAfter">Whether the reward was given because there was no video.</param>
public sealed record RewardedAdditionalData(bool IsFreeKey, bool IsFreeAfter);
