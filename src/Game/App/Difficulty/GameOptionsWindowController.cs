using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Lets the player choose how many won rounds end the new match, and starts it.</summary>
public sealed class GameOptionsWindowController : AbstractWindowController<GameOptionsView>
{
    private readonly GameOptionsProvider _gameOptionProvider = Service<GameOptionsProvider>();
    private readonly StartNewGameCommand _startNewGameCommand = Service<StartNewGameCommand>();
    private int _selectedValue;

    public override string ScreenId => Constants.ScreenId.GameOptionsDialog;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        base.OnShow(playAnimation, onComplete); // creates the buttons when called for the first time
        // The saved number may come from a level or a challenge. This window may have no button for it then.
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
