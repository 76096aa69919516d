using KivoChess.DailyChallenge;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// Gives each day one of three pictures in turn. The game's assets include them, so there is nothing to download or
/// unload.
/// </summary>
public sealed class DailyChallengeLevelPreviewProvider : IDailyChallengeLevelPreviewProvider
{
    private const int Pictures = 3;

    public void GetCalendarDayLevelPreview(DateTime date, Action<Picture?> onComplete) =>
        onComplete(World.Current.Assets.Load<Picture>($"art/daily/day-picture-{date.Day % Pictures}"));

    public void GetWinScreenLevelPreview(DateTime date, Action<Picture?> onComplete) =>
        GetCalendarDayLevelPreview(date, onComplete);

    public void UnloadSprite(DateTime date, Image? image) => image?.Picture = null;
}
