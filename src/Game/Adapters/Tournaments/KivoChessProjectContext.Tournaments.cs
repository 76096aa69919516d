/*
 * Creates the tournaments' wrapper, initializes it with services of the game, and only then binds
 * it and registers its result widget and its deep link handler.
 */
using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>This part sets up the tournaments, with a weekly leaderboard of a hundred players.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<TournamentsSettings> _tournaments;

    [Authored]
    private Asset<TournamentsWidgetController> _tournamentsBlock;

    partial void SetUpTournaments()
    {
        // The wrapper needs the AwardsManager, so that must be bound before this runs. If it is
        // missing, or the profile has no tournaments, nothing is registered and the game runs
        // without them.
        if (!_userProfile.IsTournaments || GetInstance<AwardsManager>() is not { } awards)
            return;
        var wrapper = new TournamentsWrapper();
        wrapper.Initialize(
            _settings,
            _appController,
            _gameProfile,
            new EngineWebRequestProvider(RoutineManager.Instance!),
            Service<IKivoAbController>(),
            _contentFiles,
            awards,
            Service<IConfigController>(),
            _zendesk,
            _tournaments.Value
        );
        Bind(wrapper);
        Service<ResultWidgetTemplates>().Add(_tournamentsBlock.Value);
        DeepLinkHelper.Add(wrapper.OpenTournamentsScreenFromDeeplink);
    }
}
