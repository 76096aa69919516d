using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Shows the result of a match with the final position, or with a picture after the tutorial. Levels and challenges
/// show the reason for the result instead of the score, and leave more room for the board.
/// </summary>
public sealed partial class WinScreenView : AbstractWindowView
{
    [Authored]
    private Node _regularTitle = null!;

    [Authored]
    private Node _newModesTitle = null!;

    [Authored]
    private Node _tutorialTitle = null!;

    [Authored]
    private Node _score = null!;

    [Authored]
    private LocalizedRichTextField _titleText = null!;

    [Authored]
    private LocalizedRichTextField _newModesTitleText = null!;

    [Authored]
    private LocalizedRichTextField _subtitleText = null!;

    [Authored]
    private LocalizedRichTextField _nextText = null!;

    [Authored]
    private LocalizedRichTextField _mainText = null!;

    [Authored]
    private KivoButton _nextButton = null!;

    [Authored]
    private KivoButton _mainButton = null!;

    /// <summary>
    /// Spaces that are only used with two buttons. Without them, a single button is in the usual position.
    /// </summary>
    [Authored]
    private Node[] _spacesOfTwoButtons = [];

    /// <summary>
    /// Space between the buttons and the features' panels. Not needed below a button without a background, because it
    /// already looks separate.
    /// </summary>
    [Authored]
    private Node _spaceAboveWidgets = null!;

    [Authored]
    private Node _spaceAboveButtons = null!;

    // An avatar is shown either with a badge or as a plain icon. The other one is hidden.
    [Authored]
    private Image _playerAvatar = null!;

    [Authored]
    private Image _botAvatar = null!;

    [Authored]
    private Label _playerScore = null!;

    [Authored]
    private Label _botScore = null!;

    [Authored]
    private Node _playerBadge = null!;

    [Authored]
    private Node _botBadge = null!;

    [Authored]
    private Node[] _hiddenInTutorial = [];

    [Authored]
    private Node[] _onlyInTutorial = [];

    [Authored]
    private Node[] _newModesSpacings = [];

    [Authored]
    private Node[] _regularSpacings = [];

    [Authored]
    private Node _rays = null!;

    [Authored]
    private Node _lostRays = null!;
    private WinScreenSettings _settings = null!;
    private WinScreenConfig _buttons = new();

    public void CustomizeView(WinScreenSettings settings)
    {
        _settings = settings;
        var (isTutorial, isNewModes) = (settings.IsTutorial, settings.IsNewModes);
        _tutorialTitle.Active = isTutorial;
        _regularTitle.Active = !isTutorial && !isNewModes;
        _newModesTitle.Active = !isTutorial && isNewModes;
        _score.Active = !isTutorial && !isNewModes;
        foreach (var node in _hiddenInTutorial)
            node.Active = !isTutorial;
        foreach (var node in _onlyInTutorial)
            node.Active = isTutorial;
        foreach (var node in _newModesSpacings)
            node.Active = isNewModes;
        foreach (var node in _regularSpacings)
            node.Active = !isNewModes;

        (_titleText.KeyProperty, _subtitleText.KeyProperty) = KivoChessLocalKeys.Finish.GetResultKeys(
            settings.FinishType,
            settings.Winner
        );
        _newModesTitleText.KeyProperty = _titleText.KeyProperty;
        _rays.Active = !settings.IsLost;
        _lostRays.Active = settings.IsLost;
        SetScore(settings.Match.GameScore);
        _board?.Destroy();
        _board = null;
        _boardGroup.Opacity = 1;
        CreateWidgets();
        _gameScreen.Capture();
    }

    /// <summary>Shows up to two buttons: one in the accent colour and one without a background.</summary>
    public void SetButtons(WinScreenConfig buttons)
    {
        _buttons = buttons;
        _nextButton.Node.Active = _mainButton.Node.Active = false;
        foreach (var button in buttons.ButtonsConfig)
        {
            ButtonOf(button).Node.Active = true;
            (button.IsTransparent ? _mainText : _nextText).KeyProperty = button.LocalizationKey;
        }
        foreach (var space in _spacesOfTwoButtons)
            space.Active = HasTwoButtons;
    }

    public void OnSubscribe()
    {
        _isInFront = true;
        foreach (var button in _buttons.ButtonsConfig)
            ButtonOf(button).Subscribe(button.Callback);
        foreach (var widget in _widgets)
            widget.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        _isInFront = false;
        _nextButton.UnsubscribeAll();
        _mainButton.UnsubscribeAll();
        foreach (var widget in _widgets)
            widget.Unsubscribe();
    }

    private bool HasTwoButtons => _nextButton.Node.Active && _mainButton.Node.Active;

    private KivoButton ButtonOf(WinScreenButtonConfig button) => button.IsTransparent ? _mainButton : _nextButton;

    private void SetScore(GameScore score)
    {
        var avatars = Service<AvatarsProvider>();
        _playerAvatar.Picture = avatars.PlayerAvatar;
        _botAvatar.Picture = avatars.BotAvatar;
        _playerScore.Text = Text(score.PlayerWins);
        _botScore.Text = Text(score.BotWins);
        _playerBadge.Active = _settings.IsWon;
        _botBadge.Active = !_settings.IsWon;

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }
}
