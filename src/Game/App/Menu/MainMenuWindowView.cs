using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The main menu: a picture above a card with buttons.</summary>
public sealed class MainMenuWindowView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float ShowHideFadeDuration = 0.1f;
    private const float DissolveDuration = 0.13f;

    [Authored]
    private KivoButton _newGameButton = null!;

    [Authored]
    private KivoButton _continueButton = null!;

    [Authored]
    private KivoButton _settingsButton = null!;

    [Authored]
    private Node _newGameAccent = null!;

    [Authored]
    private Node _newGameWhite = null!;

    [Authored]
    private ParametrizedLocalizedRichTextField[] _newGameTexts = [];

    [Authored]
    private ParametrizedLocalizedRichTextField _continueDetail = null!;

    [Authored]
    private Image _fadeImage = null!;

    [Authored]
    private Afterimage _before = null!;

    private Tween? _fade;

    [Authored]
    public HeroSheet Sheet { get; private set; } = null!;

    /// <summary>
    /// Shows or hides the button for the saved match. While it is visible, it is the menu's main button.
    /// </summary>
    public void SetContinueButtonActive(bool active)
    {
        _continueButton.Node.Active = _newGameWhite.Active = active;
        _newGameAccent.Active = _newGameButton.Node.Get<Button>()!.IsMain = !active;
    }

    public void SetNewGameText(string key, params string[] parameters)
    {
        foreach (var text in _newGameTexts)
            text.SetKeyAndParameters(key, parameters);
    }

    public void SetContinueDetail(string key, params string[] parameters) =>
        _continueDetail.SetKeyAndParameters(key, parameters);

    public void Subscribe(Action onStart, Action onContinue, Action onSettings)
    {
        _newGameButton.Subscribe(onStart);
        _continueButton.Subscribe(onContinue);
        _settingsButton.Subscribe(onSettings);
    }

    /// <summary>
    /// Covers the menu with a picture of its current state, which fades out. Otherwise the buttons would visibly jump
    /// when a banner appears.
    /// </summary>
    public void DissolveCurrentPicture()
    {
        _before.Capture();
        _before.Dissolve(DissolveDuration);
    }

    /// <summary>
    /// Fades the menu in, unless the previous screen is still dissolving. The menu takes input after that.
    /// </summary>
    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        if (Service<SceneFade>() is { IsCovering: true } fade)
            Deferred.WaitFor(() => !fade.IsCovering, () => onComplete?.Invoke(), this);
        else
            Fade(1, 0, onComplete);
    }

    public void PlayHide(Action hideLogic, Action? onComplete) => Fade(0, 1, () =>
        {
            hideLogic();
            onComplete?.Invoke();
        });

    protected override void OnUnsubscribe()
    {
        foreach (var button in (KivoButton[])[_newGameButton, _continueButton, _settingsButton])
            button.UnsubscribeAll();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        Sheet.LayOut();
        onComplete?.Invoke();
    }

    /// <summary>
    /// Fades the menu. The callback is called even if the menu is destroyed during the fade, because the navigation
    /// waits for it.
    /// </summary>
    private void Fade(float from, float to, Action? done)
    {
        _fade?.Finish();
        _fadeImage.Node.Active = true;
        _fade = _fadeImage
            .FadeTo(to, ShowHideFadeDuration)
            .Ease(Eases.Linear)
            .From(from)
            .EndWith(this)
            .Finally(() =>
            {
                if (_fadeImage.Alive)
                    _fadeImage.Node.Active = false;
                done?.Invoke();
            });
    }
}
