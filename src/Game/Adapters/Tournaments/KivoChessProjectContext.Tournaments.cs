using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>A table of a hundred players each week, which every round moves.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored] private Asset<TournamentsSettings> _tournaments;
    [Authored] private Asset<TournamentsWidgetController> _tournamentsBlock;

    partial void SetUpTournaments()
    {
        if (!_userProfile.IsTournaments || GetInstance<AwardsManager>() is not { } awards) return;
        var controller = new TournamentsController();
        controller.Initialize(new(
            new TournamentsAppStateSender(_appController, _gameProfile, Service<GameManager>()), new TournamentsUiAdapter(controller), new TournamentsSoundsAdapter(),
            new TournamentsProgressCollection(_settings), _settings, new EngineWebRequestProvider(RoutineManager.Instance!), ScreenUtils.IsTablet, Service<IKivoAbController>(),
            new GeneralJsonProvider(), new BinarySerializer(), _contentFiles, awards, _appController, Service<IConfigController>(), _zendesk), _tournaments.Value);
        Bind(controller);
        Service<ResultBlocks>().Add(_tournamentsBlock.Value);
        DeepLinkHelper.Add(controller.OpenTournamentsScreenFromDeeplink);
    }
}
