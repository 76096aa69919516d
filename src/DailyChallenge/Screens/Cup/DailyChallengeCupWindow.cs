/*
 * Moves a month's cup from its place in the calendar to the middle of a celebration screen and
 * lets the player collect it. Open must store the settings first, since the texts, the cup and the
 * animation read them. PlayShow loads the cup and starts one sequence, which moves and colours it,
 * fades in the surroundings, starts the confetti and at last allows closing. Hide tells the
 * calendar to take over its cup again, and HideLogic ends the sequence and releases the confetti
 * and the picture.
 */
using System.Globalization;
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <param name="CupPicture">The calendar's picture of the cup, or null if it is not loaded.</param>
/// <param name="CupRectCorners">Position of the cup in the calendar, where its animation starts.</param>
/// <param name="OnHideCup">Called when the animation starts, to hide the cup in the calendar.</param>
public sealed record DailyChallengeCupWindowSettings(
    DateTime Month,
    Picture? CupPicture,
    Vector2[] CupRectCorners,
    Action OnHideCup,
    Action OnCloseWindow
)
{
    public float CupShowCupMovingDuration { get; init; } = 0.6f;
    public float CupShowBackFadeDuration { get; init; } = 0.4f;
    /// <summary>
    /// Seconds until the confetti starts and onComplete is called. Together with the next duration
    /// it also sets when the window can be closed: 0.4 + 0.6 = 1 second.
    /// </summary>
    public float CupShowScreenElementsMovingDelay { get; init; } = 0.4f;
    public float CupShowScreenElementsMovingDuration { get; init; } = 0.6f;
}

/// <summary>Shows the cup for a completed month. The cup moves here from its position in the calendar.</summary>
public sealed class DailyChallengeCupWindow
    : AbstractWindowViewController,
        IOpen<DailyChallengeCupWindowSettings>,
        IShowAnimation,
        IHideAnimation
{
    private const float HideSeconds = 0.2f;
    /// <summary>
    /// Shared by the cup's position, size and colour, so that they stay in step during the flight.
    /// </summary>
    private static readonly Ease _ease = Eases.InOutCubic;

    [Authored]
    private Button _buttonCollect = null!;

    [Authored]
    private DailyChallengeCupImage _dailyChallengeCupImage = null!;

    /// <summary>Final position of the cup.</summary>
    [Authored]
    private Box _cupRect = null!;

    [Authored]
    private Group _window = null!;

    [Authored]
    private Group _background = null!;

    [Authored]
    private Group _rays = null!;

    [Authored]
    private Group _flares = null!;

    [Authored]
    private Group _texts = null!;

    [Authored]
    private Group _buttonGroup = null!;

    [Authored]
    private LocalizedRichTextField _description = null!;

    [Authored]
    private Node _confettiRoot = null!;

    /// <summary>Areas that the confetti must not cover.</summary>
    [Authored]
    private Box[] _readable = [];

    [Authored]
    private Asset<ParticleSystemScaleSetter> _confetti;

    [Authored]
    private ToastController _toast = null!;

    private DailyChallengeSoundController Sounds =>
        field ??= DailyChallengeContext.Service<DailyChallengeSoundController>();
    private DailyChallengeCupWindowSettings _settings = null!;
    private DailyChallengeToasts _toasts = null!;
    /// <summary>
    /// Null until the sequence reaches the confetti, and again after HideLogic has destroyed it.
    /// </summary>
    private ParticleSystemScaleSetter? _runningConfetti;
    private Sequence? _sequence;
    /// <summary>
    /// False from PlayShow until the end of the sequence, so that neither the button nor escape can
    /// interrupt the cup's flight.
    /// </summary>
    private bool _canBeClosed;

    public override string ScreenId => "dc_get_award";

    public void Open(DailyChallengeCupWindowSettings value) => _settings = value;

    protected override void OnInit()
    {
        _toasts = new(_toast, ToastScreen.cup, "dc_win_toast_description", "dc_win_toast_offline_description");
        _dailyChallengeCupImage.ToastRequest += _toasts.Request;
        // Multiplies the authored size in place, so it must run once per window; a second run
        // would scale the cup again.
        _cupRect.ExtraSize *= DailyChallengeUiUtils.Scale;
        _flares.Box.Scale = _rays.Box.Scale = new Vector2(DailyChallengeUiUtils.Scale);
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        _canBeClosed = false;
        // PlayHide leaves the window at opacity 0, so a window that is opened again would be
        // invisible without this.
        _window.Opacity = 1;
        showLogic();
        _toasts.OnShowScreen();
        // The calendar's picture is shown at once, so the cup can fly before its own picture is
        // loaded. If it is null, the placeholder flies instead.
        _dailyChallengeCupImage.LoadCupSprite(_settings.Month, _settings.CupPicture);
        Animate(onComplete);
    }

    /// <summary>Hides the window. The calendar shows its own cup again while this one fades out.</summary>
    public override void Hide(bool beforePopup, bool playAnimation, Action? onComplete = null)
    {
        // The calendar is not told when the window only makes room for a popup, because the cup
        // still belongs here. The check of IsShown prevents a second call for a window that is
        // already hidden.
        if (IsShown && !beforePopup)
            _settings.OnCloseWindow();
        base.Hide(beforePopup, playAnimation, onComplete);
    }

    /// <summary>
    /// Runs hideLogic after the fade and not before, because HideLogic unloads the picture and the
    /// cup would vanish at once.
    /// </summary>
    public void PlayHide(Action hideLogic, Action? onComplete) =>
        _window
            .FadeTo(0, HideSeconds)
            .EndWith(this)
            .Finally(() =>
            {
                hideLogic();
                onComplete?.Invoke();
            });

    /// <summary>Updates the description. Also called each time the window opens.</summary>
    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        var texts = DailyChallengeContext.Service<LocalizationControllerBase>();
        // The key has a month of two digits, so March gives month_03_year_in_sentence, and the
        // year is filled into that text. The invariant culture keeps the key independent of the
        // player's language.
        _description.Values =
        [
            texts.GetFilled(
                string.Create(CultureInfo.InvariantCulture, $"month_{_settings.Month.Month:00}_year_in_sentence"),
                _settings.Month.Year
            ),
        ];
        // Set after the values, so that they are in place when the key takes effect.
        _description.KeyProperty = "dc_complete_reward";
    }

    protected override void OnSubscribe()
    {
        _buttonCollect.Clicked += OnCollect;
        // Escape goes through the same check as the button, but without the click sound.
        _manager.OnEscape = Close;
        _toasts.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        _buttonCollect.Clicked -= OnCollect;
        _manager.OnEscape = null;
        _toasts.Unsubscribe();
    }

    protected override void HideLogic(Action? onComplete)
    {
        // Ends the sequence before the confetti is removed. In the other order, its step could
        // still start confetti that nobody destroys.
        _sequence?.Finish();
        _toasts.OnHideScreen();
        _runningConfetti?.Node.Destroy();
        _runningConfetti = null;
        // Gives back only the picture that the cup loaded itself. The calendar's picture is just
        // forgotten, because the calendar owns it.
        _dailyChallengeCupImage.Unload();
        base.HideLogic(onComplete);
    }

    private void Animate(Action? onComplete)
    {
        var cup = _dailyChallengeCupImage.Box;
        // The cup turns from the locked colour to the unlocked one as it flies; at part 0.5 it has
        // the mean of both.
        ThemeManager.GetColorStatic("cup_locked", out var locked);
        ThemeManager.GetColorStatic("cup_unlocked", out var unlocked);
        // The final offset and size of _cupRect are read below, so the layout must be up to date
        // first.
        World.LayOutNow();
        // Puts the cup exactly over the one in the calendar. The tweens have no start value of
        // their own and begin from here.
        DailyChallengeUiUtils.PlaceAtCorners(cup, _settings.CupRectCorners);
        var moving = _settings.CupShowCupMovingDuration;
        var elements = _settings.CupShowScreenElementsMovingDuration;
        _sequence = new Sequence()
            .Then(cup.OffsetTo(_cupRect.Offset, moving).Ease(_ease))
            .With(cup.SizeTo(_cupRect.Size, moving).Ease(_ease))
            .With(
                Tween
                    .Value(0, 1, moving, part =>
                        _dailyChallengeCupImage.SetColor(
                            Color.FromVector(Vector4.Lerp(locked.ToVector(), unlocked.ToVector(), part))
                        )
                    )
                    .Ease(_ease)
            )
            .With(_background.FadeTo(1, _settings.CupShowBackFadeDuration).From(0f).Ease(_ease))
            .With(_rays.FadeTo(1, elements).From(0f))
            .With(_flares.FadeTo(1, elements).From(0f))
            .With(_texts.FadeTo(1, elements).From(0f).Ease(_ease))
            .With(_buttonGroup.FadeTo(1, elements).From(0f).Ease(_ease))
            .DoAt(_settings.CupShowScreenElementsMovingDelay, () =>
            {
                _runningConfetti = _confetti.Value.PlayFallingCopy(_confettiRoot, _readable);
                // The caller is told when the confetti starts, which is before the window can be
                // closed.
                onComplete?.Invoke();
            })
            .DoAt(_settings.CupShowScreenElementsMovingDelay + elements, () =>
            {
                _canBeClosed = true;
                // Allows the screen to rotate again, because the player may look at the cup for a long time.
                DailyChallengeContext.Service<DailyChallengeController>().EnableAutorotation();
            });
        Sounds.PlaySound(DailyChallengeSoundType.CupScreenAnimation);
        // Comes after this window's cup was placed over the calendar's, so that there is no moment
        // without a cup.
        _settings.OnHideCup();
    }

    private void OnCollect()
    {
        Sounds.PlaySound(DailyChallengeSoundType.Click);
        Close();
    }

    private void Close()
    {
        // An early request is dropped and not remembered, so the player has to press again.
        if (_canBeClosed)
            _manager.Back();
    }
}
