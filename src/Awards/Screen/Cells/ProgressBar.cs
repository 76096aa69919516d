using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Shows how much of a month is done. Even small progress is visible.</summary>
public sealed class ProgressBar : Component
{
    [Authored]
    private Box _progressLine = null!;

    [Authored]
    private float _minimalSize = 6;

    /// <param name="progress">From 0 to 1.</param>
    /// <param name="showZero">Whether to show a dot if nothing is done yet.</param>
    public void SetProgress(float progress, bool showZero)
    {
        _progressLine.Active = progress > 0 || showZero;
        _progressLine.SetSize(Axis.Horizontal, Math.Max(_minimalSize, Math.Min(progress, 1) * Box.Size.X));
    }
}
