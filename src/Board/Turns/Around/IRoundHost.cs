using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Connects the board with the rest of the app: input locks, saving, results and ads.</summary>
public interface IRoundHost
{
    /// <summary>Blocks all touches until the returned lock is disposed.</summary>
    IDisposable LockInput();

    /// <summary>Ends all input locks, including those of other callers.</summary>
    void UnlockInput();

    /// <summary>Whether the game screen is the top window and no other scene is loading.</summary>
    bool IsBoardOnTop { get; }

    void SaveGame();
    KivoChessGameResult FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner);

    /// <summary>Whether to show an ad before the opponent's next move.</summary>
    bool IsAdDue { get; }

    /// <summary>Whether to show an emoji with a text before the ad.</summary>
    bool ShouldAnnounceAd { get; }
    void ShowAd(Action onComplete);
}
