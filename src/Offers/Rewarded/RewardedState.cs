using KivoChess.Core;

namespace KivoChess.Offers;

/// <summary>What becomes of an offer. Whatever happens, it ends with <see cref="FinallyDone"/>, or is nothing but an <see cref="Error"/>.</summary>
public enum RewardedState
{
    SceneLoaded = 0,
    PopupShown = 1,
    ShownAd = 2,
    /// <summary>The player has earned the reward; comes once.</summary>
    CompletedAd = 3,
    ClosedAd = 4,
    ClosedPopup = 5,
    SceneUnloaded = 6,
    FinallyDone = 7,
    Error = 8,
}

/// <param name="count">How much the player gets, with <see cref="RewardedState.CompletedAd"/>.</param>
/// <param name="fallbackData">What was wrong, with <see cref="RewardedState.Error"/>.</param>
/// <param name="additionalData">Why there was a reward, with <see cref="RewardedState.CompletedAd"/>.</param>
public delegate void RewardCallback(RewardedState state, int count, IFallbackData? fallbackData, RewardedAdditionalData? additionalData);

/// <param name="IsFreeKey">Nobody asks for a video for this reward at present.</param>
/// <param name="IsFreeAfter">There was no video to be had.</param>
public sealed record RewardedAdditionalData(bool IsFreeKey, bool IsFreeAfter);
