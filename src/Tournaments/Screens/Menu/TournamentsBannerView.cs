/*
 * Shows the content of the banner: description, badge, and either a countdown or the finished
 * state. TournamentsBanner creates it, sets EventId, and calls the update methods, which read the
 * current tournament from the controller each time instead of storing it. The layout depends on
 * the height of the box, so OnSizeChanged switches pictures and insets whenever that changes.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Content of the tournament's banner on the menu. The whole banner is a button.</summary>
[PackSafe]
public sealed class TournamentsBannerView : Component, ISizeHook
{
    [Authored]
    private Button? _button;

    [Authored]
    private Node? _descriptionAdditional;

    [Authored]
    private Node? _badgeContainer;

    [Authored]
    private Node? _timerTextContainer;

    [Authored]
    private Node? _activeState;

    [Authored]
    private Node? _finishedState;

    [Authored]
    private Label? _description;

    [Authored]
    private CountdownText? _timerText;

    /// <summary>Pictures for a banner of the usual height, and the one for a low banner.</summary>
    [Authored]
    private Node[] _usual = [];

    [Authored]
    private Node? _small;

    [Authored]
    private Box? _texts;

    [Authored]
    private float _textInset = 98;

    [Authored]
    private float _smallTextInset = 58;

    [Authored]
    private float _maxSmallHeight = 60;

    /// <summary>Id of the tournament that the view belongs to.</summary>
    public string EventId { get; set; } = "";

    private static TournamentsController Controller => TournamentsController.Instance!;

    public void Subscribe(Action onBannerClick)
    {
        // Clears earlier listeners first, so subscribing twice does not make one click count
        // twice.
        Unsubscribe();
        _button?.Clicked += onBannerClick;
    }

    public void Unsubscribe() => _button?.RemoveClickListeners();

    public void EnableActiveState(bool isActive)
    {
        _activeState?.Active = isActive;
        _timerTextContainer?.Active = isActive;
        _finishedState?.Active = !isActive;
    }

    /// <summary>
    /// A low banner has no room for it, so the request is ignored there; OnSizeChanged asks again
    /// when the height changes.
    /// </summary>
    public void EnableAdditionalDescription(bool isEnabled) => _descriptionAdditional?.Active = isEnabled && !IsSmall;

    void ISizeHook.OnSizeChanged()
    {
        foreach (var picture in _usual)
            picture?.Active = !IsSmall;
        _small?.Active = IsSmall;
        _texts?.Insets = _texts.Insets with { Left = IsSmall ? _smallTextInset : _textInset };
        // Checks Instance itself instead of using Controller, because the size can change while
        // there is no controller.
        EnableAdditionalDescription(
            TournamentsController.Instance is { IsEnabled: true, Settings.BannerDescKey.Length: > 0 }
        );
    }

    /// <summary>
    /// With the default limit of 60, a banner of height 48 is small and one of 84 is not.
    /// </summary>
    private bool IsSmall => Box.Size.Y < _maxSmallHeight;

    public void UpdateDescription()
    {
        if (Controller.CurrentTournament is not { } tournament)
            return;
        var (texts, key) = (LocalizationControllerBase.Instance!, Controller.Settings.BannerDescKey);
        // An empty key means that the tournament has no description, so the extra node is hidden
        // and the text cleared.
        EnableAdditionalDescription(key.Length > 0);
        _description?.Text =
            key.Length == 0
                ? ""
                : texts.PrepareForLabel(
                    texts.GetFilled(key, texts.NumberFormatter.FormatNumber(tournament.LocalTotalScore, "N0"))
                );
    }

    public void UpdateBadge() =>
        _badgeContainer?.Active = Controller.CurrentTournament is { NeedShowBannerBadge: true };

    public void StartTimer()
    {
        if (Controller.CurrentTournament is not { } tournament)
            return;
        // The remaining time is measured by the service's clock and then added to World.Clock.Utc.
        // With an end at 1000 and a service time of 900, the countdown runs 100 seconds, even if
        // the device's clock is wrong.
        var left = tournament.FinishDate - Controller.TimeStampController.ServerTimeStamp;
        _timerText?.StartCountdown(World.Clock.Utc.AddSeconds(left), TournamentsLocalizationController.FormatTime);
    }

    public void StopTimer() => _timerText?.Stop();
}
