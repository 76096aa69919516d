using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Lets the player choose how many round wins end the new match, and starts it.</summary>
public sealed class GameOptionsWindowController : AbstractWindowController<GameOptionsView>
{
    private readonly GameOptionsProvider _gameOptionProvider = Service<GameOptionsProvider>();
    private readonly StartNewGameCommand _startNewGameCommand = Service<StartNewGameCommand>();
    private int _selectedValue;

    public override string ScreenId => Constants.ScreenId.GameOptionsDialog;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        base.OnShow(playAnimation, onComplete);     // the first time, this makes the buttons
        // Those who try out another way to play have numbers of their own, and may have left it since.
        var wins = _gameOptionProvider.WinToFinish;
        OnWinsSelected(ChessConstants.WinRounds.Contains(wins) ? wins : ChessConstants.WinRoundsDefault);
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
