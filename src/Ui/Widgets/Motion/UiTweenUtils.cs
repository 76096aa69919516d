using KivoChess.Engine;

namespace KivoChess.Ui;

public static class UiTweenUtils
{
    /// <summary>Ends a tween that may have ended already, or never have begun.</summary>
    /// <param name="complete">First goes to the end, with all that is called there.</param>
    public static void SafeKill(this Tween? tween, bool complete = false)
    {
        if (complete) tween?.Finish(); else tween?.Stop();
    }
}
