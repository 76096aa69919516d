using KivoChess.Engine;

namespace KivoChess.Ui;

public static class UiTweenUtils
{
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
