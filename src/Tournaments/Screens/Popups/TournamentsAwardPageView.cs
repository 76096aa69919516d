using KivoChess.Awards;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>A medal with what it was won for. Its picture comes from the awards, and may take its time.</summary>
[PackSafe]
public sealed class TournamentsAwardPageView : Component
{
    [Authored] private Image? _award;

    /// <summary>Turns while the picture is on its way; then rays and stars take its place.</summary>
    [Authored] private Node? _loader, _starsContainer;
    [Authored] private LocalizedRichTextField? _title, _text;

    /// <summary>The coins of the table, for a medal whose picture cannot be had.</summary>
    [Authored] private RankInfo[] _standIns = [];
    private uint _shown;

    /// <summary>One for the best game says so each time: the table behind it may show another place.</summary>
    /// <param name="isOnlyOne">Otherwise the popup has told already that there are medals, and each page says what its own is for.</param>
    public void Show(AchievementInfo? won, bool isOnlyOne)
    {
        Release();
        if (won is null) return;
        _title?.KeyProperty = $"tournaments_finish_{won.Medal}_title".ToLowerInvariant();
        _text?.KeyProperty = won.Type != LeaderboardType.total_score ? "tournaments_finish_best_text" : isOnlyOne ? "tournaments_finish_award_text" : "tournaments_finish_total_text";
        var medal = _shown = TournamentsAwardsController.ParseAwardId(won.AwardId);
        EnableLoader(true);
        Awards.LoadMedalSprite(medal, AwardResourceType.Thumbnail, picture =>
        {
            if (!Alive || _shown != medal || _award is null)
            {
                Awards.UnloadMedalSprite(picture);
                return;
            }
            _award.Picture = picture;
            EnableLoader(false);
        }, () =>
        {
            if (!Alive || _shown != medal) return;
            _award?.Picture = Array.Find(_standIns, coin => coin.Medal == won.Medal).Sprite;
            EnableLoader(false);
        });
    }

    public void Release()
    {
        _shown = 0;
        if (_award?.Picture is not { } picture) return;
        _award.Picture = null;
        Awards.UnloadMedalSprite(picture);
    }

    protected override void OnDestroyed() => Release();

    private static TournamentsAwardsController Awards => TournamentsController.Instance!.AwardsController;

    private void EnableLoader(bool isEnabled)
    {
        _loader?.Active = isEnabled;
        _starsContainer?.Active = !isEnabled;
        _award?.Node.Active = !isEnabled;
    }
}
