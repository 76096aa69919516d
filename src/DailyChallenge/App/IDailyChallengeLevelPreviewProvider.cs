using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>A small picture for each day, where the settings want them.</summary>
public interface IDailyChallengeLevelPreviewProvider
{
    void GetCalendarDayLevelPreview(DateTime date, Action<Picture?> onComplete);
    void GetWinScreenLevelPreview(DateTime date, Action<Picture?> onComplete);

    /// <summary>This image no longer shows the day's picture.</summary>
    void UnloadSprite(DateTime date, Image? image);
}
