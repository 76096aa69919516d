/*
 * Passes each animation request to the object that plays it: piece moves and promotions to the
 * board view's animators, turn changes to the two avatars, and messages to the emoji animator.
 * Callbacks are handed on unchanged, or called at once when a check message is skipped. The player
 * and the opponent have separate check counters, which UpdateCheckCount changes and the TryShow
 * methods only read. Init must run before any message, because the emoji animator gets its
 * services there.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Gives the board access to all animations of the game screen, because the round waits for them.</summary>
public sealed class GameScreenAnimationsHandler : Component, IBoardAnimations
{
    [Authored]
    private EmojiAnimator _emojiAnimator = null!;

    [Authored]
    private AvatarAnimator _playerAvatarAnimator = null!;

    [Authored]
    private AvatarAnimator _botAvatarAnimator = null!;

    private static BoardView Board => Service<BoardView>();

    /// <summary>Called once, when the screen is created.</summary>
    public void Init() => _emojiAnimator.Init();

    public void AnimatePieceMove(
        ChessMove move,
        KivoChessPiece piece,
        Vector3 position,
        bool highlightTiles,
        Action onComplete
    ) => Board.PieceMoveAnimator.Animate(move, piece, position, highlightTiles, onComplete);

    public void AnimatePawnPromotion(
        KivoChessPiece pawn,
        KivoChessPiece newPiece,
        Vector3 position,
        Action onComplete
    ) => Board.PawnPromotionAnimator.Animate(pawn, newPiece, position, onComplete);

    /// <summary>
    /// The two avatars change together, so that one is highlighted while the other is dimmed.
    /// </summary>
    public void ShowTurnAnimation(bool isPlayerTurn, bool isInstant)
    {
        (isPlayerTurn ? _playerAvatarAnimator : _botAvatarAnimator).AnimateShow(isInstant);
        (isPlayerTurn ? _botAvatarAnimator : _playerAvatarAnimator).AnimateHide(isInstant);
    }

    public void TryShowPlayerCheck(Action onComplete)
    {
        // At a count of 0 or 1 the message is shown. At 2 the callback runs immediately, so the
        // caller still gets its signal to continue.
        if (GetCheckCounter(byPlayer: true).CanShowCheck)
            _emojiAnimator.ShowPlayerCheck(onComplete);
        else
            onComplete();
    }

    public void TryShowOpponentCheck(Action onComplete)
    {
        if (GetCheckCounter(byPlayer: false).CanShowCheck)
            _emojiAnimator.ShowOpponentCheck(onComplete);
        else
            onComplete();
    }

    public void UpdateCheckCount(bool byPlayer, bool check)
    {
        // A call without check breaks the row: check, check, none, check gives 1, 2, 0, 1.
        var counter = GetCheckCounter(byPlayer);
        if (check)
            counter.IncreaseChecksCount();
        else
            counter.Reset();
    }

    public void ShowPlayerCheckmate(Action onComplete) => _emojiAnimator.ShowPlayerCheckmate(onComplete);

    public void ShowOpponentCheckmate(Action onComplete) => _emojiAnimator.ShowOpponentCheckmate(onComplete);

    public void ShowDraw(Action onComplete) => _emojiAnimator.ShowDraw(onComplete);

    public void ShowEmojiWithRandomText(Action onComplete) => _emojiAnimator.ShowGsInter(onComplete);

    /// <summary>Fades from the previous screen to the game.</summary>
    public static void FadeOut(Action? onComplete)
    {
        // Without a fade to hide, the callback still has to run, or whatever waits for it would
        // never start.
        if (ProjectContext.TryGetInstance<SceneFade>(out var fade))
            fade.Hide(onComplete);
        else
            onComplete?.Invoke();
    }

    private static BaseCheckAnimationCountProvider GetCheckCounter(bool byPlayer) =>
        byPlayer ? Service<PlayerCheckAnimationCountProvider>() : Service<OpponentCheckAnimationCountProvider>();
}
