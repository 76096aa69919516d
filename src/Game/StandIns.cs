using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

#pragma warning disable CA1822 // the real ones have state

// As much of the app's other services as a match needs. Whoever brings the real one takes it out of this file.

public enum RewardedState { CompletedAd = 3, ClosedAd = 4, ClosedPopup = 5, FinallyDone = 7, Error = 8 }

public sealed class KivoChessRewardedWrapper
{
    /// <summary>Answers as if the player had watched a video.</summary>
    public void GetReward(string key, Action<RewardedState, int> callback)
    {
        callback(RewardedState.CompletedAd, 3);
        callback(RewardedState.ClosedAd, 0);
        callback(RewardedState.FinallyDone, 0);
    }
}
