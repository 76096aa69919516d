using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>How long the pieces take.</summary>
public static class AnimationConstants
{
    /// <summary>
    /// A slide takes this long up to the reference distance, and in proportion beyond it, up to the longest one that counts.
    /// </summary>
    public const float ReferenceMoveDuration = 0.35f, ReferenceMoveDistance = 1, ReferenceMaxDistance = 1.414214f;

    public const float MoveStartFadeInDuration = 0.05f;
    public const float MoveLerpStartColorDuration = 0.2f;

    public const float PromotionFadeOutDuration = 0.15f;
    public const float PromotionFadeInStart = 0.11f;
    public const float PromotionPieceFadeInDuration = 0.3f;

    /// <summary>As windows move.</summary>
    public static Ease DefaultCurve => AnimationUtils.HouseCurve;

    /// <summary>Hints that rise to their place swing a little beyond it.</summary>
    public static Ease TutorialShowCurve { get; } = Eases.Bezier(0.23f, 1.56f, 0.57f, 1.24f);
}
