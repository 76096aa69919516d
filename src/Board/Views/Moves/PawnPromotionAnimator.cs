using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Animates a promotion: the pawn shrinks while the new piece grows in its place.</summary>
public sealed class PawnPromotionAnimator : Component
{
    public void Animate(KivoChessPiece pawn, KivoChessPiece newPiece, Vector3 newPiecePos, Action? onComplete)
    {
        const float fadeOut = AnimationConstants.PromotionFadeOutDuration;
        const float start = AnimationConstants.PromotionFadeInStart;
        const float fadeIn = AnimationConstants.PromotionPieceFadeInDuration;
        var curve = AnimationConstants.DefaultCurve;
        newPiece.SetScale(0);
        newPiece.SetAlpha(0);
        newPiece.SetPosition(newPiecePos);
        newPiece.SetActive(true);
        new Sequence()
            .At(0, pawn.FadeTo(0, fadeOut).Ease(curve))
            .At(0, pawn.Node.ScaleTo(0, fadeOut).Ease(curve).OnDone(() => HideAndReset(pawn)))
            .At(start, newPiece.FadeTo(1, fadeIn).Ease(curve))
            .At(start, newPiece.Node.ScaleTo(1, fadeIn).Ease(curve))
            .EndWith(this)
            .OnDone(onComplete);
    }

    /// <summary>Hides the pawn and restores its size and opacity, because an undo may show it again.</summary>
    private static void HideAndReset(KivoChessPiece pawn)
    {
        pawn.SetActive(false);
        pawn.SetAlpha(1);
        pawn.SetScale(1);
    }
}
