using System.Numerics;
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>What the game waits for on the screen. Each calls back once, when the visible change is over.</summary>
public interface IBoardAnimations
{
    void AnimatePieceMove(ChessMove move, KivoChessPiece piece, Vector3 position, bool highlightTiles, Action onComplete);
    void AnimatePawnPromotion(KivoChessPiece pawn, KivoChessPiece newPiece, Vector3 position, Action onComplete);

    void ShowTurnAnimation(bool isPlayerTurn, bool isInstant);

    /// <summary>Calls back at once when that side has given check too often lately.</summary>
    void TryShowPlayerCheck(Action onComplete);
    /// <inheritdoc cref="TryShowPlayerCheck"/>
    void TryShowOpponentCheck(Action onComplete);

    /// <summary>A move of one side stands, and gave check or did not.</summary>
    void UpdateCheckCount(bool byPlayer, bool check);

    void ShowPlayerCheckmate(Action onComplete);
    void ShowOpponentCheckmate(Action onComplete);
    void ShowDraw(Action onComplete);
    void ShowEmojiWithRandomText(Action onComplete);
}
