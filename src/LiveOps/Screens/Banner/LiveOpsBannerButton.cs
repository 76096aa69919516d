/*
 * Connects the button on a banner to a click callback and sets its look for a running, won or lost
 * event. The base class holds the click and language subscriptions, and a non-null _clickCallback
 * marks that they are in place. The default subclass turns each state into one ApplyState call and
 * keeps the localized text current. Its state methods do not depend on a subscription, so they can
 * run before or after Subscribe.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Base class of the button on an event's banner.</summary>
public abstract class LiveOpsBannerButtonBase : Component
{
    /// <summary>Whether the whole banner is the button. Its look then does not depend on the state.</summary>
    [Authored]
    protected bool _isNoVisual;

    [Authored]
    protected Button _activeButton = null!;

    [Authored]
    protected Image? _activeButtonBackground;

    [Authored]
    protected Label? _activeButtonText;

    [Authored]
    protected Node? _activeButtonObject;

    private Action? _clickCallback;

    public void Subscribe(Action callback)
    {
        // Drops the former callback first, so that subscribing twice does not leave two handlers
        // on the button.
        Unsubscribe();
        _clickCallback = callback;
        _activeButton.Clicked += callback;
        if (!_isNoVisual)
            LiveOpsLocalization.LanguageChanged += OnLanguageChanged;
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        // Null means that nothing is subscribed, so a repeated call, such as the one from
        // OnDestroyed, does not run OnUnsubscribe again.
        if (_clickCallback is null)
            return;
        _activeButton.Clicked -= _clickCallback;
        _clickCallback = null;
        // Needs no check of _isNoVisual, because removing a handler that was not added does
        // nothing.
        LiveOpsLocalization.LanguageChanged -= OnLanguageChanged;
        OnUnsubscribe();
    }

    public void HideBanner() => OnHideBanner();

    protected virtual void OnSubscribe() { }

    protected virtual void OnUnsubscribe() { }

    protected virtual void OnHideBanner() { }

    protected virtual void OnLanguageChanged() { }

    protected override void OnDestroyed() => Unsubscribe();
}

/// <summary>Opens a running event. If the event is won, the button cannot be pressed and says "done".</summary>
[PackSafe]
public sealed class LiveOpsBannerButtonDefault : LiveOpsBannerButtonBase
{
    [Authored]
    private LiveOpsMultiTextButtonTwoStates? _activeButtonTextLocalized;

    [Authored]
    private string _colorKeyPlay = "lo_in_banner_btn_text_play";

    [Authored]
    private string _colorKeyDone = "lo_in_banner_btn_text_done";

    public void SetStateActive() =>
        ApplyState(
            isInteractable: true,
            hasBackground: true,
            LiveOpsMultiTextButtonTwoStates.States.Next,
            _colorKeyPlay
        );

    public void SetStateStubWin() =>
        ApplyState(
            isInteractable: false,
            hasBackground: false,
            LiveOpsMultiTextButtonTwoStates.States.Done,
            _colorKeyDone
        );

    /// <summary>
    /// Differs from the active look only in that the button cannot be pressed.
    /// </summary>
    public void SetStateStubLose() =>
        ApplyState(
            isInteractable: false,
            hasBackground: true,
            LiveOpsMultiTextButtonTwoStates.States.Next,
            _colorKeyPlay
        );

    /// <summary>Resets the text, so that it is translated again when the banner is shown again.</summary>
    protected override void OnHideBanner() =>
        _activeButtonTextLocalized?.SetState(LiveOpsMultiTextButtonTwoStates.States.None);

    protected override void OnLanguageChanged() => _activeButtonTextLocalized?.ManualUpdate();

    private void ApplyState(
        bool isInteractable,
        bool hasBackground,
        LiveOpsMultiTextButtonTwoStates.States text,
        string colorKey
    )
    {
        // Comes before the _isNoVisual check, because a banner that is wholly the button must
        // still stop taking presses.
        _activeButton.Interactable = isInteractable;
        if (_isNoVisual)
            return;
        _activeButtonObject?.Active = true;
        _activeButtonBackground?.Enabled = hasBackground;
        _activeButtonTextLocalized?.SetState(text);
        // If the lookup finds no color for the key, the label keeps its present one.
        if (_activeButtonText is not null && ThemeManager.GetColorStatic(colorKey, out var color))
            _activeButtonText.Color = color;
    }
}
