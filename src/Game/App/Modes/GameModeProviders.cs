using KivoChess.Core;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Gives one way of playing a new strategy each time it is entered.</summary>
public abstract class GameModeProviderBase
{
    public abstract BaseGameModeStrategy ProvideMode();
}

public sealed class DefaultGameModeProvider : GameModeProviderBase
{
    private readonly GameProfileManager _gameProfileManager = ProjectContext.GetInstance<GameProfileManager>()!;
    private readonly RateUsController _rateUsController = ProjectContext.GetInstance<RateUsController>()!;

    public event Action? LevelComplete;

    public override BaseGameModeStrategy ProvideMode() => new DefaultGameModeStrategy(
        _gameProfileManager, _rateUsController, () => LevelComplete?.Invoke(), new List<AbstractWidgetController>(),
        static () => ProjectContext.GetInstance<NewModesLevelsProvider>()?.CurrentNewModesType ?? NewModesType.Off);
}
