using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>The app around a round, as far as the board needs it.</summary>
public interface IRoundHost
{
    /// <summary>Keeps all touches away until it is given back.</summary>
    IDisposable LockInput();

    /// <summary>Ends every lock, whoever holds it.</summary>
    void UnlockInput();

    /// <summary>No other window lies over the game screen, and the player is not just leaving it.</summary>
    bool IsBoardOnTop { get; }

    void SaveGame();
    KivoChessGameResult FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner);

    /// <summary>An advertisement may come between the player's move and the answer.</summary>
    bool IsAdDue { get; }
    bool ShouldAnnounceAd { get; }
    void ShowAd(Action onComplete);
}
