using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>The ring round a day whose game goes on. It never closes: that is what the star is for.</summary>
public sealed class DailyChallengeCalendarDayProgressBar : Component
{
    private const float ProgressBarMaxProgressValue = 0.975f;

    [Authored] private Image _imageProgressBar = null!, _imageProgressBarBack = null!;

    public void Show(float progress, Color color, Color backColor)
    {
        Node.Active = true;
        _imageProgressBar.Fill = Math.Clamp(progress, 0, ProgressBarMaxProgressValue);
        (_imageProgressBar.Color, _imageProgressBarBack.Color) = (color, backColor);
    }
}
