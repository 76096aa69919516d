using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Lets the player choose how many round wins end the new match, and starts it.</summary>
public sealed class GameOptionsWindowController : AbstractWindowController<GameOptionsView>
{
    private readonly GameOptionsProvider _gameOptionProvider = ProjectContext.Service<GameOptionsProvider>();
    private readonly StartNewGameCommand _startNewGameCommand = ProjectContext.Service<StartNewGameCommand>();
    private int _selectedValue;

    public override string ScreenId => "game_options";

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        // First, because the window may be subscribed before this returns, and only the buttons that have a number are.
        _view.SetAvailableOptions(ChessConstants.WinRounds);
        OnWinsSelected(_gameOptionProvider.WinToFinish);
        base.OnShow(playAnimation, onComplete);
    }

    protected override void OnSubscribe()
    {
        _view.PlayButton.Clicked += OnPlayButton;
        _view.CloseButton.Clicked += OnCloseButton;
        _view.SubscribeToWins(OnWinsSelected);
    }

    private void OnWinsSelected(int wins)
    {
        _selectedValue = wins;
        _view.SetSelected(wins);
    }

    private void OnPlayButton() => _startNewGameCommand.StartNewGame(_selectedValue, configuration: null);
    private void OnCloseButton() => _manager.Back();
}
