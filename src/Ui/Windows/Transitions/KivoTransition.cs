using System.Diagnostics;
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

public enum KivoTransitionType
{
    /// <summary>A window opens above the current one.</summary>
    Forward = 0,

    /// <summary>The top window closes, and the one below is visible again.</summary>
    Back = 1,
}

/// <summary>Direction in which the opening or closing window moves.</summary>
public enum KivoTransitionDirection
{
    FromLeftToRight = 0,
    FromRightToLeft = 1,
    UpToDown = 2,
    DownToUp = 3,
}

/// <summary>Slides the opening or closing window over the other one.</summary>
public class KivoTransition(KivoTransitionType type, KivoTransitionDirection direction) : IWindowTransition
{
    public const float AnimationDuration = 0.3f;

    protected KivoTransitionType Type => type;

    public virtual void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        var (oldContent, newContent) = (GetContent(oldWindow), GetContent(newWindow));
        var way = direction switch
        {
            KivoTransitionDirection.FromLeftToRight => new Vector2(oldContent.Size.X, 0),
            KivoTransitionDirection.FromRightToLeft => new Vector2(-oldContent.Size.X, 0),
            KivoTransitionDirection.UpToDown => new Vector2(0, -oldContent.Size.Y),
            KivoTransitionDirection.DownToUp => new Vector2(0, oldContent.Size.Y),
            _ => throw new UnreachableException(),
        };
        if (type == KivoTransitionType.Forward)
        {
            newContent.Offset = -way;
            Slide(newContent, Vector2.Zero).Finally(onComplete);
            return;
        }
        oldWindow.Index = int.MaxValue;
        Slide(oldContent, way)
            .Finally(() =>
            {
                onComplete();
                oldContent.Offset = Vector2.Zero; // for the next time that the window is opened
            });
    }

    private static Box GetContent(Box window) => window.Get<IAnimatedTransitionWindow>()?.GetContent() ?? window;

    /// <summary>
    /// Slides a box. Use <c>Finally</c> to continue, because it is also called if a window is destroyed in the
    /// meantime.
    /// </summary>
    internal static Tween Slide(Box content, Vector2 to) =>
        content.OffsetTo(to, AnimationDuration).Ease(AnimationUtils.DefaultCurve).RealTime();
}

/// <summary>Slides a window like its base class, and also darkens the window below, or removes the darkening.</summary>
public sealed class KivoTransitionWithFading(KivoTransitionType type, KivoTransitionDirection direction)
    : KivoTransition(type, direction)
{
    public override void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        base.Transition(oldWindow, newWindow, onComplete);
        var below = Type == KivoTransitionType.Forward ? oldWindow : newWindow;
        below
            .Get<IAnimatedTransitionWindow>()
            ?.PlayContentBlackoutFade(Type, AnimationDuration, AnimationUtils.DefaultCurve);
    }
}
