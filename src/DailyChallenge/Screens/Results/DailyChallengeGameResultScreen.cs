using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <param name="Month">The day that was played.</param>
/// <param name="OnOpenDailyChallengeCalendar">
/// Called with the position of the star when the player goes to the calendar.
/// </param>
/// <param name="Widgets">Panels that other features add below the result.</param>
/// <param name="Star">Picture of the level, or null to show a star.</param>
public sealed record DailyChallengeGameResultScreenSettings(
    DateTime Month,
    Action<Vector2[]> OnOpenDailyChallengeCalendar,
    IReadOnlyList<AbstractWidgetController> Widgets,
    Picture? Star = null
)
{
    /// <summary>Starts a lost day again.</summary>
    public Action? OnRestart { get; init; }
}

/// <summary>
/// Base class of the result screens. When the screen closes, the calendar shows the star at the same position and
/// animates it from there.
/// </summary>
public abstract class DailyChallengeGameResultScreen
    : AbstractWindowViewController,
        IOpen<DailyChallengeGameResultScreenSettings>,
        IShowAnimation
{
    private const float FadeSeconds = 0.6f;
    private const float RaysFadeSeconds = 0.8f;
    private const float WidgetsDelaySeconds = 0.6f;
    private const float SecondsBetweenWidgets = 0.2f;
    private const float SpaceBelowTexts = 24;

    [Authored]
    private Button _buttonCollect = null!;

    [Authored]
    private DailyChallengeDayPrize _star = null!;

    [Authored]
    private Group _rays = null!;

    [Authored]
    private Image _foregroundFadeImage = null!;

    [Authored]
    private Box _widgetsRoot = null!;

    /// <summary>The star and the light around it.</summary>
    [Authored]
    private Box _middle = null!;

    private readonly List<AbstractWidgetController> _widgets = [];
    private bool _isLeaving;
    private bool _wasShown;

    protected DailyChallengeGameResultScreenSettings Settings { get; private set; } = null!;
    protected DailyChallengeSoundController Sounds =>
        field ??= DailyChallengeContext.Service<DailyChallengeSoundController>();

    protected IReadOnlyList<string> GetWidgetsForAnalytics() =>
        [.. Settings.Widgets.Select(widget => widget.Node.Name)];

    /// <summary>
    /// Whether to destroy the screen when it is hidden. Only true when the player leaves, because other windows may
    /// cover it for a while.
    /// </summary>
    public override bool IsOneOff => _isLeaving;

    public virtual void Open(DailyChallengeGameResultScreenSettings settings)
    {
        Settings = settings;
        _isLeaving = false;
        _star.Show(settings.Star);
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        _middle.Scale = _rays.Box.Scale = new Vector2(DailyChallengeUiUtils.Scale);
        showLogic();
        if (!_wasShown)
            OnFirstShow();
        _wasShown = true;
        onComplete?.Invoke();
    }

    /// <summary>Called when the result is shown for the first time.</summary>
    protected virtual void OnFirstShow()
    {
        BuildWidgets();
        _rays.FadeTo(1, RaysFadeSeconds).From(0f);
        _foregroundFadeImage.Node.Active = true;
        _foregroundFadeImage.Uncover(FadeSeconds).From(1f).OnDone(() => _foregroundFadeImage.Node.Active = false);
    }

    protected override void OnSubscribe()
    {
        _buttonCollect.Clicked += OnMainButton;
        _manager.OnEscape = OnBack;
        foreach (var widget in _widgets)
            widget.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        _buttonCollect.Clicked -= OnMainButton;
        _manager.OnEscape = null;
        foreach (var widget in _widgets)
            widget.Unsubscribe();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        foreach (var widget in _widgets)
            widget.Show();
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        foreach (var widget in _widgets)
            widget.Hide();
        base.HideLogic(onComplete);
    }

    protected virtual void OnBack() => OnMainButton();

    protected virtual void OnMainButton()
    {
        if (!TryLeave())
            return;
        Settings.OnOpenDailyChallengeCalendar(DailyChallengeUiUtils.GetRectCorners(_star.Box));
    }

    /// <summary>Returns false if the player is already leaving, so that a second quick tap has no effect.</summary>
    protected bool TryLeave()
    {
        if (_isLeaving)
            return false;
        _isLeaving = true;
        Sounds.PlaySound(DailyChallengeSoundType.Click);
        return true;
    }

    /// <summary>Creates the panels above the button, and moves the star up to make room.</summary>
    private void BuildWidgets()
    {
        foreach (var template in Settings.Widgets)
        {
            var widget = template.Copy(_widgetsRoot);
            widget.Init();
            if (widget.GetWidgetStateOnShow())
                _widgets.Add(widget);
            else
                widget.Node.Destroy();
        }
        if (_widgets.Count == 0)
            return;
        for (var i = 0; i < _widgets.Count; i++)
        {
            var widget = _widgets[i];
            widget.Node.Active = true;
            widget.Show();
            widget.Group.FadeTo(1, FadeSeconds).From(0f).Delay(WidgetsDelaySeconds + i * SecondsBetweenWidgets);
        }
        World.LayOutNow();
        var room = new Vector2(0, (_widgetsRoot.Size.Y + SpaceBelowTexts) / 2);
        _middle.Offset += room;
        _rays.Box.Offset += room;
        _middle.Scale *= 0.7f;
        this.InvokeAction(
            () => LaunchWidgetAnimation(0),
            WidgetsDelaySeconds + FadeSeconds + _widgets.Count * SecondsBetweenWidgets
        );
    }

    private void LaunchWidgetAnimation(int index)
    {
        if (Alive && Node.Active && index < _widgets.Count)
            _widgets[index].LaunchAnimation(() => LaunchWidgetAnimation(index + 1));
    }
}
