using KivoChess.Core;
using KivoChess.Offers;

namespace KivoChess.Game;

/// <summary>
/// Creates a new strategy each time the player enters a game mode. The strategy looks up its services only then, because some do not exist yet when a
/// feature creates its provider.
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

    public override BaseGameModeStrategy ProvideMode() => new DefaultGameModeStrategy(
        _gameProfileManager, _rateUsController, () => LevelComplete?.Invoke(), Service<ResultBlocks>(),
        static () => ProjectContext.GetInstance<NewModesLevelsProvider>()?.CurrentNewModesType ?? NewModesType.Off);
}
