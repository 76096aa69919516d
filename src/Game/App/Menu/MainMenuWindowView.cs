using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A picture that stands on a sheet. The more the sheet has to offer, the smaller the picture.</summary>
public sealed class MainMenuWindowView : AbstractWindowView, IShowAnimation, IHideAnimation, ISizeHook
{
    private const float ShowHideFadeDuration = 0.1f;

    /// <summary>The hero picture reaches this far below the sheet's upper edge.</summary>
    private const float Overlap = 20;

    /// <summary>Its upper part is sky, which may lie behind the title. At full size a phone shows the pieces in the middle and no halves of others.</summary>
    private const float HeroToFreeHeight = 1.11f, MaxHeroHeight = 530;
    private static readonly Vector2 _heroShape = new(1100, 500);

    [Authored] private KivoButton _newGameButton = null!, _continueButton = null!, _settingsButton = null!;
    [Authored] private Node _newGameAccent = null!, _newGameWhite = null!;
    [Authored] private ParametrizedLocalizedRichTextField[] _newGameTexts = [];
    [Authored] private ParametrizedLocalizedRichTextField _continueDetail = null!;
    [Authored] private Box _hero = null!, _sheet = null!, _coveredBySystem = null!, _safe = null!;
    [Authored] private Image _fadeImage = null!;

    private Tween? _fade;

    /// <summary>The question about the difficulty appears there.</summary>
    public Box NewGameRect => _newGameButton.Box;

    /// <summary>A saved match takes the accent.</summary>
    public void SetContinueButtonActive(bool active)
    {
        _continueButton.Node.Active = _newGameWhite.Active = active;
        _newGameAccent.Active = !active;
    }

    public void SetNewGameText(string key, params string[] parameters)
    {
        foreach (var text in _newGameTexts) text.SetKeyAndParameters(key, parameters);
    }

    public void SetContinueDetail(string key, params string[] parameters) => _continueDetail.SetKeyAndParameters(key, parameters);

    public void Subscribe(Action onStart, Action onContinue, Action onSettings)
    {
        _newGameButton.Subscribe(onStart);
        _continueButton.Subscribe(onContinue);
        _settingsButton.Subscribe(onSettings);
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        Fade(1, 0, onComplete);
    }

    public void PlayHide(Action hideLogic, Action? onComplete) => Fade(0, 1, () =>
    {
        hideLogic();
        onComplete?.Invoke();
    });

    protected override void OnUnsubscribe()
    {
        foreach (var button in (KivoButton[])[_newGameButton, _continueButton, _settingsButton]) button.UnsubscribeAll();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        LayOut();
        onComplete?.Invoke();
    }

    void ISizeHook.OnSizeChanged() => LayOut();

    /// <summary>Navigation waits for the end, so it comes even if the menu is destroyed on the way.</summary>
    private void Fade(float from, float to, Action? done)
    {
        _fade?.Finish();
        _fadeImage.Node.Active = true;
        _fade = _fadeImage.FadeTo(to, ShowHideFadeDuration).Ease(Eases.Linear).From(from).EndWith(this).OnEnd(() =>
        {
            if (_fadeImage.Alive) _fadeImage.Node.Active = false;
            done?.Invoke();
        });
    }

    /// <summary>The sheet reaches below what the system covers. The picture's sides may be cut off, but must not be seen.</summary>
    public void LayOut()
    {
        _coveredBySystem.SetSize(Axis.Vertical, _safe.Anchors.Min.Y * Box.Size.Y);
        _sheet.LayOutNow();
        var top = _sheet.Size.Y;
        var height = Math.Min((Box.Size.Y - top) * HeroToFreeHeight, MaxHeroHeight);
        var size = _heroShape * Math.Max(height / _heroShape.Y, Box.Size.X / _heroShape.X);
        _hero.SetSize(Axis.Horizontal, size.X);
        _hero.SetSize(Axis.Vertical, size.Y);
        _hero.Offset = new(0, top - Overlap);
    }
}
