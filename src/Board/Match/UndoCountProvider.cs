using KivoChess.Offers;

namespace KivoChess.Board;

/// <summary>Counts the undoes that the player has left, and offers more for watching a video.</summary>
public sealed class UndoCountProvider(
    GameProfileManager profile,
    InputLocker inputLocker,
    RewardedManager rewards,
    KivoChessAnalytics analytics
) : IUndoCountProvider
{
    private const int StartUndoCount = 3;
    private const string RewardKey = "game_undo";

    private readonly GameManager _gameManager = Service<GameManager>();
    private readonly KivoChessAdsManager _ads = Service<KivoChessAdsManager>();

    public event Action<int>? UndoesCountChanged;

    public int UndoCount
    {
        get => profile.UndoCount;
        private set
        {
            if (profile.UndoCount == value)
                return;
            profile.UndoCount = value;
            UndoesCountChanged?.Invoke(value);
        }
    }

    /// <summary>Gives a new player some undoes. Called only once, at the first start of the app.</summary>
    public void SetStartValue() => UndoCount = StartUndoCount;

    public void UseUndo()
    {
        if (UndoCount <= 0)
            return;
        UndoCount--;
        SendEvent(analytics.SendGHintUse);
    }

    /// <summary>Offers more undoes. All input is locked until the offer has been closed.</summary>
    public void GetMoreUndoes()
    {
        SendEvent(analytics.SendGHintNeeded);
        var held = inputLocker.LockInput(LockType.All);
        rewards.GetReward(RewardKey, (state, count, _, _) =>
        {
            _ads.HideBanner();
            switch (state)
            {
                case RewardedState.CompletedAd:
                    UndoCount += count;
                    SendEvent((game, match) => analytics.SendGHintAdd(game, match, ad: true));
                    break;
                case RewardedState.ClosedPopup or RewardedState.FinallyDone or RewardedState.Error:
                    _ads.ShowGameScreenBanner();
                    held.Unlock();
                    break;
            }
        });
    }

    private void SendEvent(Action<KivoChessGame, KivoChessMatch> send)
    {
        if (_gameManager is { Game: { } game, Match: { } match })
            send(game, match);
    }
}
