using KivoChess.Core;
using KivoChess.Offers;

namespace KivoChess.Game;

/// <summary>
/// Gives one way of playing a new strategy each time it is entered. Services that a strategy needs are fetched then: when a feature makes its
/// provider, not all of them exist yet.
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
