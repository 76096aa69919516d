/*
 * Lets the player start the video, and waits when that is not possible yet. Show in the base class
 * leads to ConfigureButton, which picks a state; SetButtonState then applies that state's look. A
 * press, an automatic click or the return of the internet goes through ClickLogic, which reports a
 * click, starts the countdown or waits for the internet. Both waits are routines kept in one
 * field, so Abort can stop the current one. The owner learns the outcome through the two callbacks
 * given to Subscribe.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Offers;

public enum RewardedButtonAdState
{
    good = 0,

    /// <summary>Looks like <see cref="good"/>, but cannot be pressed while the video is visible.</summary>
    good_stub = 1,
    no_wifi = 2,

    /// <summary>Waits for a video and shows the remaining seconds.</summary>
    loading = 3,

    /// <summary>Like <see cref="loading"/>, but in the popup for missing videos.</summary>
    loading_no_ad = 4,
}

/// <summary>
/// The button that starts the video. Without a video, it waits for one with a countdown, or for the internet.
/// </summary>
public class RewardedAdButton : RewardedAdButtonBase
{
    /// <summary>
    /// Both waits check at this interval. The countdown subtracts 1 from Seconds at each check, so
    /// with another value here it would no longer show real seconds.
    /// </summary>
    private const float SecondsBetweenChecks = 1;

    private enum Sign
    {
        Video,
        Offline,
        Countdown,
    }

    /// <summary>
    /// Each state needs a row, because SetButtonState and UpdateColors index this table directly
    /// and a missing key throws.
    /// </summary>
    private static readonly Dictionary<RewardedButtonAdState, (bool IsInteractable, bool IsBright, Sign Sign)> _styles =
        new()
        {
            [RewardedButtonAdState.good] = (true, true, Sign.Video),
            [RewardedButtonAdState.good_stub] = (false, true, Sign.Video),
            [RewardedButtonAdState.no_wifi] = (false, false, Sign.Offline),
            [RewardedButtonAdState.loading] = (false, true, Sign.Countdown),
            [RewardedButtonAdState.loading_no_ad] = (false, false, Sign.Countdown),
        };

    [Authored]
    private Button _button = null!;

    [Authored]
    private LocalizedRichTextField _buttonText = null!;

    /// <summary>Background with a shadow.</summary>
    [Authored]
    private Node _buttonBg = null!;

    /// <summary>Flat background for states in which the reward is not available.</summary>
    [Authored]
    private Node _buttonBgDisabled = null!;

    [Authored]
    private Image _wifiIcon = null!;

    [Authored]
    private Image _adsObject = null!;

    [Authored]
    private Node _spinnerObject = null!;

    [Authored]
    private Label _spinnerTimerText = null!;

    /// <summary>
    /// Texts and icons on the button. Their colour changes with the state, but not their transparency.
    /// </summary>
    [Authored]
    private List<Visual> _callouts = [];

    /// <summary>
    /// Kept so that UpdateColors can choose the right colour again when the theme changes without a
    /// change of state.
    /// </summary>
    private RewardedButtonAdState _state;
    private Routine? _waitRoutine;
    private Action? _onClickCallback;
    private Action? _onTryUsedCallback;

    protected int Seconds { get; private set; }

    public override void Subscribe(Action onAdClicked, Action onTryUsed)
    {
        _onClickCallback = onAdClicked;
        _onTryUsedCallback = onTryUsed;
        _button.Clicked += OnClick;
    }

    public override void Unsubscribe()
    {
        _onClickCallback = null;
        _button.Clicked -= OnClick;
    }

    public override void Abort() => _waitRoutine?.Stop();

    public override void AutomaticClick()
    {
        // Show may already have started a countdown in the popup for missing videos. Without this
        // stop, ClickLogic could start a second one, and both would subtract from Seconds.
        Abort();
        ClickLogic();
    }

    /// <summary>
    /// Keeps the current state, unlike LockAndSetStub. A countdown that was running stays visible
    /// but stands still.
    /// </summary>
    public override void Lock()
    {
        Abort();
        _button.Interactable = false;
    }

    public override void LockAndSetStub()
    {
        Abort();
        SetButtonState(RewardedButtonAdState.good_stub);
    }

    public override void UnlockAndSetActual()
    {
        Abort();
        // The loading_no_ad state replaces the text, and the other states leave it alone, so it
        // has to be restored here.
        ChooseButtonText();
        // This asks whether a video can be requested, not whether one is ready. The button can
        // therefore look ready, and a press then starts the countdown.
        if (IsFree || RewardedManager.CanRequestVideo)
            SetButtonState(RewardedButtonAdState.good);
        else
            WaitForInternet();
    }

    protected override void ConfigureButton()
    {
        // In the popup for missing videos the countdown starts at once, without a press, as long
        // as a video can be requested and is needed.
        if (IsNoAd && !IsFree && RewardedManager.CanRequestVideo)
            WaitForVideo();
        else
            UnlockAndSetActual();
    }

    protected virtual void ChooseButtonText() =>
        _buttonText.KeyProperty = IsNoAd
            ? nameof(RewardedLocalizationKeys.noads_tryagain_button)
            : RewardedItem.ButtonOkKey;

    protected virtual void UpdateSpinnerText() =>
        _spinnerTimerText.Text = RewardedManager.GetTextFixed(Seconds.ToString(CultureInfo.InvariantCulture));

    protected virtual void SetButtonState(RewardedButtonAdState state)
    {
        _state = state;
        var look = _styles[state];
        _button.Interactable = look.IsInteractable;
        _buttonBg.Active = look.IsBright;
        _buttonBgDisabled.Active = !look.IsBright;
        // A free reward needs no video, so the video icon stays hidden even in the good state.
        _adsObject.Node.Active = look.Sign == Sign.Video && !IsFree;
        _wifiIcon.Node.Active = look.Sign == Sign.Offline;
        _spinnerObject.Active = look.Sign == Sign.Countdown;
        if (state == RewardedButtonAdState.loading_no_ad)
            _buttonText.KeyProperty = nameof(RewardedLocalizationKeys.noads_loadingad_button);
        if (look.Sign == Sign.Countdown)
            UpdateSpinnerText();
        UpdateColors();
    }

    protected override void OnActivated() => ThemeManager.OnThemeChanged += UpdateColors;

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= UpdateColors;

    private void OnClick()
    {
        RewardedManager.InvokeSoundRequested(SoundPlacement.click);
        RewardedManager.SendAnalyticsPopupAction(AnalyticsAction.action);
        ClickLogic();
    }

    private void ClickLogic()
    {
        // A free reward comes first, so it needs neither a video nor the internet.
        if (IsFree || RewardedManager.IsRewardedReady)
            _onClickCallback?.Invoke();
        else if (RewardedManager.IsReachable)
            WaitForVideo();
        else
            WaitForInternet();
    }

    private void WaitForVideo()
    {
        Seconds = RewardedManager.WaitSeconds;
        SetButtonState(IsNoAd ? RewardedButtonAdState.loading_no_ad : RewardedButtonAdState.loading);
        _waitRoutine = Start(CountDown());
    }

    private IEnumerator<Wait> CountDown()
    {
        // With WaitSeconds at 3, the button shows 3, then checks after each second and shows 2, 1
        // and 0 before it reports a used try. A video that is ready at a check ends the wait early
        // through the click callback, and no try is counted.
        do
        {
            yield return Wait.Seconds(SecondsBetweenChecks);
            Seconds--;
            if (RewardedManager.IsRewardedReady)
            {
                _onClickCallback?.Invoke();
                yield break;
            }
            UpdateSpinnerText();
        } while (Seconds > 0);
        // In the popup, this call either unlocks the button, which also stops this routine through
        // Abort, or gives the reward and closes.
        _onTryUsedCallback?.Invoke();
    }

    private void WaitForInternet()
    {
        SetButtonState(RewardedButtonAdState.no_wifi);
        _waitRoutine = Start(CheckForInternet());
    }

    private IEnumerator<Wait> CheckForInternet()
    {
        do yield return Wait.Seconds(SecondsBetweenChecks);
        while (!RewardedManager.CanRequestVideo);
        // A popup that retries by itself goes on as if pressed: it reports the click if a video is
        // ready, or else starts the countdown. Otherwise the button only becomes pressable again.
        if (IsNoAd && IsForceAd)
            ClickLogic();
        else
            SetButtonState(RewardedButtonAdState.good);
    }

    private void UpdateColors()
    {
        var key = _styles[_state].IsBright
            ? RewardedThemeColorsKey.rw_callout
            : RewardedThemeColorsKey.rw_callout_disabled;
        if (!ThemeManager.GetColorStatic(key, out var color))
            return;
        // Only the colour is replaced. A callout with an alpha of 0.5 keeps 0.5 whatever alpha the
        // theme's colour has.
        foreach (var callout in _callouts)
            callout.Color = color.WithAlpha(callout.Color.A);
    }
}
