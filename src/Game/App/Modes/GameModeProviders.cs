using KivoChess.Core;
using KivoChess.Offers;

namespace KivoChess.Game;

/// <summary>
/// Creates the strategy when the player enters a game mode. Features register this provider earlier, when some of the
/// services that a strategy needs do not exist yet.
/// </summary>
public abstract class GameModeProviderBase
{
    public abstract BaseGameModeStrategy ProvideMode();
}

public sealed class DefaultGameModeProvider : GameModeProviderBase
{
    private readonly GameProfileManager _gameProfileManager = Service<GameProfileManager>();
    private readonly RateUsController _rateUsController = Service<RateUsController>();

    public event Action? LevelComplete;

    public override BaseGameModeStrategy ProvideMode() =>
        new DefaultGameModeStrategy(
            _gameProfileManager,
            _rateUsController,
            () => LevelComplete?.Invoke(),
            Service<ResultWidgetTemplates>(),
            static () => ProjectContext.GetInstance<NewModesLevelsProvider>()?.CurrentNewModesType ?? NewModesType.Off
        );
}
