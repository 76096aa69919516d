using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>How much of a month is done. A beginning can always be seen.</summary>
public sealed class ProgressBar : Component
{
    [Authored] private Box _progressLine = null!;
    [Authored] private float _minimalSize = 6;

    /// <param name="progress">From 0 to 1.</param>
    /// <param name="showZero">Where nothing is done, there is a dot all the same.</param>
    public void SetProgress(float progress, bool showZero)
    {
        _progressLine.Active = progress > 0 || showZero;
        _progressLine.SetSize(Axis.Horizontal, Math.Max(_minimalSize, Math.Min(progress, 1) * Box.Size.X));
    }
}
