using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Provides small pictures for the days, if the settings require them.</summary>
public interface IDailyChallengeLevelPreviewProvider
{
    void GetCalendarDayLevelPreview(DateTime date, Action<Picture?> onComplete);
    void GetWinScreenLevelPreview(DateTime date, Action<Picture?> onComplete);

    /// <summary>Called when an image no longer shows the day's picture.</summary>
    void UnloadSprite(DateTime date, Image? image);
}
