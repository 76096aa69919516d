using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

#pragma warning disable CA1822 // the real ones have state

// As much of the app's other services as a match needs. Whoever brings the real one takes it out of this file.

public class KivoChessAnalytics
{
    public bool NeedSendGMove => false;
    public virtual void SendGDifficultyUnlocked(DifficultyType difficulty) { }
    public void SendGGameStart(KivoChessGame game, KivoChessMatch match) { }
    public void SendGGameContinue(KivoChessGame game, KivoChessMatch match, string placement) { }
    public void SendGGameQuit(KivoChessGame game, KivoChessMatch match) { }
    public void SendGGameFinish(KivoChessGame game, KivoChessMatch match, ChessGameFinishType finish, KivoChessGameWinner winner) { }
    public void SendSolved() { }
    public void SendEveryGame() { }
    public void SendGHintUse(KivoChessGame game, KivoChessMatch match) { }
    public void SendGHintAdd(KivoChessGame game, KivoChessMatch match, bool ad) { }
    public void TrySendGHintAddFree(KivoChessGame game, KivoChessMatch match) { }
    public void SendGInterAdsShowGameInProgress(bool isEmoji, int round) { }
    public void SendGMove(KivoChessGame game, KivoChessMatch match, ChessGameScoring scoring, PlayedMove move) { }
}

public sealed class GameStartPlacementResolver
{
    public string? CurrentPlacement => null;
}

public sealed class NewModeRemoteBalanceProvider
{
    public bool TryGetLevelsData(out LevelsData data) => (data = null!) is not null;
    public bool TryGetChallengesData(out ChallengesData data) => (data = null!) is not null;
    public string GetChallengeFallbackFen() => "8/4p1b1/bk6/3q4/3n1Q1B/1r6/2N2PPP/R3K1R1 w Q - 0 26";
}

public static class AdsPlacements
{
    public const string GameOverInterstitial = "game_over";
}

public sealed class KivoChessAdsManager : AdsManager
{
    public void ShowGameScreenBanner() { }
    public override void HideBanner() { }
    public override void ShowInterstitial(string placement, AdStateEventHandler? callback) => callback?.Invoke(AdState.noads);
    public float GetBannerHeight(out float density) => 0 * (density = World.Current.Screen.Scale);
}

public sealed class GsInterDataProvider
{
    public bool GsInterEmojiEnabled => true;
}

public class InterstitialPlacementStartGame
{
    public bool ShouldShowInterstitial => false;
    public void ShowInterstitial(Action? onFinished, Action<AdState>? onAdsStateChanged) => onFinished?.Invoke();
}

public sealed class InterstitialPlacementGameProgress : InterstitialPlacementStartGame;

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
