using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// The ring around a day that the player has started. It never closes completely, because a won day has a star instead.
/// </summary>
public sealed class DailyChallengeCalendarDayProgressBar : Component
{
    private const float ProgressBarMaxProgressValue = 0.975f;

    [Authored]
    private Image _imageProgressBar = null!;

    [Authored]
    private Image _imageProgressBarBack = null!;

    public void Show(float progress, Color color, Color backColor)
    {
        Node.Active = true;
        _imageProgressBar.Fill = Math.Clamp(progress, 0, ProgressBarMaxProgressValue);
        _imageProgressBar.Color = color;
        _imageProgressBarBack.Color = backColor;
    }
}
