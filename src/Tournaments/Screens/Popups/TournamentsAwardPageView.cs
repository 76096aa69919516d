using KivoChess.Awards;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Shows a medal and what it was won for. The medal's picture may have to be downloaded first.</summary>
[PackSafe]
public sealed class TournamentsAwardPageView : Component
{
    [Authored]
    private Image? _award;

    /// <summary>Loading icon, shown until the medal's picture is loaded.</summary>
    [Authored]
    private Node? _loader;

    /// <summary>Rays of light and stars behind the medal, shown when its picture is loaded.</summary>
    [Authored]
    private Node? _starsContainer;

    [Authored]
    private LocalizedRichTextField? _title;

    [Authored]
    private LocalizedRichTextField? _text;

    /// <summary>
    /// Pictures of coins, as they stand behind the first ranks of the leaderboard. Shown if the medal's own picture
    /// cannot be loaded.
    /// </summary>
    [Authored]
    private RankInfo[] _standIns = [];
    private uint _shown;

    /// <summary>
    /// Shows a medal. If it is for the best game, the text always says so, because the leaderboard behind may show
    /// another rank.
    /// </summary>
    /// <param name="isOnlyOne">
    /// Whether the popup has only this page. Otherwise its title already mentions the medals, so the page only says
    /// what this one is for.
    /// </param>
    public void Show(AchievementInfo? won, bool isOnlyOne)
    {
        Release();
        if (won is null)
            return;
        _title?.KeyProperty = $"tournaments_finish_{won.Medal}_title".ToLowerInvariant();
        _text?.KeyProperty =
            won.Type != LeaderboardType.total_score ? "tournaments_finish_best_text"
            : isOnlyOne ? "tournaments_finish_award_text"
            : "tournaments_finish_total_text";
        var medal = _shown = TournamentsAwardsController.ParseAwardId(won.AwardId);
        EnableLoader(true);
        Awards.LoadMedalSprite(
            medal,
            AwardResourceType.Thumbnail,
            picture =>
            {
                if (!Alive || _shown != medal || _award is null)
                {
                    Awards.UnloadMedalSprite(picture);
                    return;
                }
                _award.Picture = picture;
                EnableLoader(false);
            },
            () =>
            {
                if (!Alive || _shown != medal)
                    return;
                _award?.Picture = Array.Find(_standIns, coin => coin.Medal == won.Medal).Sprite;
                EnableLoader(false);
            }
        );
    }

    public void Release()
    {
        _shown = 0;
        if (_award?.Picture is not { } picture)
            return;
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
