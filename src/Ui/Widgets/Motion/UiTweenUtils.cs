using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

public static class UiTweenUtils
{
    /// <summary>
    /// Fades out an image that covers a screen and takes its touches. Clicks reach the screen as soon as it is half
    /// visible, because its buttons look ready then. On a phone, touches reach it only at the end, because the finger
    /// is often still tapping on the previous screen.
    /// </summary>
    public static Tween Uncover(this Image cover, float seconds) =>
        cover
            .FadeTo(0, seconds)
            .OnUpdate(() => cover.TakesTouches = !ScreenUtils.IsTablet || cover.Color.A > 0.5f)
            .Finally(() => cover.TakesTouches = true);

    /// <summary>Ends a tween, which can be null or already finished.</summary>
    /// <param name="complete">Whether to jump to the end of the tween and call its callbacks.</param>
    public static void SafeKill(this Tween? tween, bool complete = false)
    {
        if (complete)
            tween?.Finish();
        else
            tween?.Stop();
    }
}
