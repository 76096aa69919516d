using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>Durations, in seconds, and curves of the animations on the board.</summary>
public static class AnimationConstants
{
    /// <summary>
    /// Duration of every move up to <see cref="ReferenceMoveDistance"/>. Longer moves take proportionally longer.
    /// </summary>
    public const float ReferenceMoveDuration = 0.35f;

    /// <summary>Distance up to which all moves take the same time. A tile is 0.25 wide.</summary>
    public const float ReferenceMoveDistance = 1;

    /// <summary>Distance from which moves do not take longer any more.</summary>
    public const float ReferenceMaxDistance = 1.414214f;

    /// <summary>Time in which a dragged piece returns to its square.</summary>
    public const float ReturnDuration = 0.2f;

    /// <summary>Time in which a dropped piece reaches the middle of its new square.</summary>
    public const float DropDuration = 0.12f;

    public const float MoveStartFadeInDuration = 0.05f;
    public const float MoveLerpStartColorDuration = 0.2f;

    public const float PromotionFadeOutDuration = 0.15f;
    public const float PromotionFadeInStart = 0.11f;
    public const float PromotionPieceFadeInDuration = 0.3f;

    /// <summary>The usual curve of animations on the board. It is the same as for windows.</summary>
    public static Ease DefaultCurve => AnimationUtils.DefaultCurve;

    /// <summary>The curve with which tooltips appear. They move slightly beyond their position and back.</summary>
    public static Ease TutorialShowCurve { get; } = Eases.Bezier(0.23f, 1.56f, 0.57f, 1.24f);
}
