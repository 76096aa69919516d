using System.Numerics;
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// The animations of the game screen. Each callback is called exactly once, after the animation, because the round
/// waits for it.
/// </summary>
public interface IBoardAnimations
{
    void AnimatePieceMove(
        ChessMove move,
        KivoChessPiece piece,
        Vector3 position,
        bool highlightTiles,
        Action onComplete
    );
    void AnimatePawnPromotion(KivoChessPiece pawn, KivoChessPiece newPiece, Vector3 position, Action onComplete);

    void ShowTurnAnimation(bool isPlayerTurn, bool isInstant);

    /// <summary>
    /// Announces that the player gives check. If the player has given check several times in a row, calls <paramref
    /// name="onComplete"/> at once instead.
    /// </summary>
    void TryShowPlayerCheck(Action onComplete);

    /// <summary>Does the same as <see cref="TryShowPlayerCheck"/> for a check by the opponent.</summary>
    void TryShowOpponentCheck(Action onComplete);

    /// <summary>
    /// Counts how many checks in a row each side has given. Called after each move, with or without check.
    /// </summary>
    void UpdateCheckCount(bool byPlayer, bool check);

    void ShowPlayerCheckmate(Action onComplete);
    void ShowOpponentCheckmate(Action onComplete);
    void ShowDraw(Action onComplete);
    void ShowEmojiWithRandomText(Action onComplete);
}
