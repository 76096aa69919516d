/*
 * Moves and darkens two windows or sheets while one replaces the other. Transition looks for the
 * animated sheet interface on both boxes, then picks one of four local functions by direction and
 * open type; these share the captured boxes. Forward movements slide the new content to offset
 * zero, backward ones slide the old content away. An ordinary window lacks the interface, so its
 * whole box counts as content and the calls for background, mask and blackout are skipped. The
 * caller's onComplete runs when the slide finishes, before any clean-up that follows it.
 */
using System.Diagnostics;
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

public enum ModalOpenType
{
    /// <summary>A new sheet above a window or another sheet.</summary>
    New = 0,

    /// <summary>The next page of the same sheet.</summary>
    Change = 1,
}

/// <summary>
/// Animates sheets. A new sheet rises from below, while the sheet under it shrinks, moves up and darkens. The next page
/// of a sheet slides in from the right. Each transition object can be used only once.
/// </summary>
public sealed class ModalWindowTransition(KivoTransitionType type, ModalOpenType openType) : IWindowTransition
{
    public const float AnimationDuration = KivoTransition.AnimationDuration;
    public const float NavigationBarColorChangedDuration = 0.15f;
    /// <summary>
    /// Used only when a sheet rises over another one: the darkening then runs from 0.15 to 0.30
    /// seconds. On the way back the fade starts at once.
    /// </summary>
    public const float NavigationBarColorChangedDelay = 0.15f;
    public const float ScaleFactor = 0.95f;
    public const float Offset = 12;

    private static readonly Ease _curve = AnimationUtils.DefaultCurve;

    public void Transition(Box oldWindow, Box newWindow, Action onComplete)
    {
        var (oldModal, newModal) = (oldWindow.Get<IAnimatedModalWindow>(), newWindow.Get<IAnimatedModalWindow>());
        var (oldContent, newContent) = (oldModal?.GetContent() ?? oldWindow, newModal?.GetContent() ?? newWindow);
        // The window that leaves has to be above the one that returns, otherwise its way out would
        // be covered.
        if (type == KivoTransitionType.Back)
            oldWindow.Index = int.MaxValue;
        switch (type, openType)
        {
            case (KivoTransitionType.Forward, ModalOpenType.New):
                Rise();
                break;
            case (KivoTransitionType.Forward, ModalOpenType.Change):
                TurnPage();
                break;
            case (KivoTransitionType.Back, ModalOpenType.New):
                Fall();
                break;
            case (KivoTransitionType.Back, ModalOpenType.Change):
                TurnPageBack();
                break;
            default:
                throw new UnreachableException();
        }

        void Rise()
        {
            // A pile of sheets needs one background. Over an ordinary window the new sheet fades
            // its own in; over another sheet it stays off, because the lower sheet keeps its
            // background.
            newModal?.DisableBackground();
            // Negative Y is down: with a window height of 800 the content travels from -800 to 0.
            newContent.Offset = new(0, -oldWindow.Size.Y);
            KivoTransition.Slide(newContent, Vector2.Zero).Finally(onComplete);
            if (oldModal is null)
            {
                newModal?.PlayBackgroundFade(type, AnimationDuration, _curve);
                return;
            }
            // Shrinking around the middle lowers the upper edge by half of the lost height, so
            // that is added back before the visible step up. With a height of 800: 12 / 0.95 + 800
            // * 0.05 / 2 = 12.6 + 20 = 32.6.
            var lift = Offset / ScaleFactor + oldContent.Size.Y * (1 - ScaleFactor) / 2;
            ScaleAndMove(oldContent, ScaleFactor, oldContent.Offset.Y + lift);
            oldModal.PlayModalFullBlackout(
                type,
                NavigationBarColorChangedDuration,
                _curve,
                NavigationBarColorChangedDelay
            );
        }

        void Fall()
        {
            newModal?.EnableBackground();
            oldModal?.DisableBackground();
            if (newModal is not null)
            {
                // Goes to offset 0 and not to a remembered value, so the content of a sheet has to
                // rest at zero.
                ScaleAndMove(newContent, 1, 0);
                newModal.PlayModalFullBlackout(type, NavigationBarColorChangedDuration, _curve);
            }
            else
                oldModal?.PlayBackgroundFade(type, AnimationDuration, _curve);
            // Last, so that the other animations have ended when onComplete is called.
            SlideAway(new(0, -oldWindow.Size.Y), onComplete);
        }

        void TurnPage()
        {
            newContent.Offset = new(newContent.Size.X, 0);
            // While the page slides in, the old page still supplies the background. The two swap
            // only at the end, so that there is no moment without one.
            newModal?.DisableBackground();
            newModal?.SetMask(true);
            KivoTransition
                .Slide(newContent, Vector2.Zero)
                .Finally(() =>
                {
                    onComplete();
                    oldModal?.DisableBackground();
                    newModal?.EnableBackground();
                    newModal?.SetMask(false);
                });
            oldModal?.PlayModalContentBlackout(type, AnimationDuration, _curve);
        }

        void TurnPageBack()
        {
            // Here the swap comes first, because the returning page lies still while the old one
            // slides off to the right.
            oldModal?.DisableBackground();
            oldModal?.SetMask(true);
            newModal?.EnableBackground();
            SlideAway(new(oldContent.Size.X, 0), () =>
            {
                onComplete();
                oldModal?.SetMask(false);
            });
            newModal?.PlayModalContentBlackout(type, AnimationDuration, _curve);
        }

        void SlideAway(Vector2 way, Action then) =>
            KivoTransition
                .Slide(oldContent, way)
                .Finally(() =>
                {
                    // The offset is reset only after the callback; the other way round, the
                    // content would jump back to its place before the caller has heard that the
                    // transition is over.
                    then();
                    oldContent.Offset = Vector2.Zero; // for the next time that the window is opened
                });
    }

    private static void ScaleAndMove(Box content, float scale, float y)
    {
        content.ScaleTo(scale, AnimationDuration).Ease(_curve).RealTime();
        content.OffsetYTo(y, AnimationDuration).Ease(_curve).RealTime();
    }
}
