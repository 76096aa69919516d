/*
 * Asks a question with two buttons, whose texts and actions come from a settings record. Open
 * stores the record and has to run before the window is shown and subscribed, because OnShow reads
 * the text keys from it and OnSubscribe the actions. The view connects both buttons together and
 * releases them together in OnUnsubscribe.
 */
using KivoChess.Engine;
using KivoChess.GameServices;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Texts of a question, and the actions of its two buttons. A button without an action closes the window.
/// </summary>
public sealed record ChoiceWindowSettings(
    string TitleKey,
    string DescriptionKey,
    string ButtonConfirmKey,
    string ButtonDisapproveKey,
    Action? OnDisapprove,
    Action? OnConfirm,
    string? ScreenId
)
{
    /// <summary>
    /// With these defaults the confirm button shows "tutorial_skip_button_continue" and the other
    /// one "tutorial_skip_button". Both actions are null, so either button goes back.
    /// </summary>
    public ChoiceWindowSettings()
        : this(
            "tutorial_popup_title",
            "tutorial_popup_description",
            "tutorial_skip_button_continue",
            "tutorial_skip_button",
            null,
            null,
            Constants.ScreenId.SkipTutorial
        ) { }
}

public sealed class ChoiceWindowController : AbstractWindowController<ChoiceWindowView>, IOpen<ChoiceWindowSettings>
{
    private ChoiceWindowSettings _settings = new();

    public override string ScreenId => _settings.ScreenId ?? "";

    public void Open(ChoiceWindowSettings settings) => _settings = settings;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        _view.SetText(
            _settings.TitleKey,
            _settings.DescriptionKey,
            _settings.ButtonConfirmKey,
            _settings.ButtonDisapproveKey
        );
        base.OnShow(playAnimation, onComplete);
    }

    /// <summary>
    /// Each action has its own fallback: with only OnConfirm set, the other button still goes back.
    /// The record lists OnDisapprove before OnConfirm, while Subscribe takes confirm first. Both
    /// have the same type, so the compiler would not report a swap.
    /// </summary>
    protected override void OnSubscribe() =>
        _view.Subscribe(_settings.OnConfirm ?? GoBack, _settings.OnDisapprove ?? GoBack);

    private void GoBack() => _manager.Back();
}

public sealed class ChoiceWindowView : AbstractWindowView
{
    [Authored]
    private KivoButton _onConfirm = null!;

    [Authored]
    private KivoButton _onDisprove = null!;

    [Authored]
    private LocalizedRichTextField _title = null!;

    [Authored]
    private LocalizedRichTextField _description = null!;

    [Authored]
    private LocalizedRichTextField _buttonConfirmText = null!;

    [Authored]
    private LocalizedRichTextField _buttonDisapproveText = null!;

    public void Subscribe(Action onConfirm, Action onDisapprove)
    {
        _onConfirm.Subscribe(onConfirm);
        _onDisprove.Subscribe(onDisapprove);
    }

    public void SetText(string title, string description, string confirm, string disapprove)
    {
        _title.KeyProperty = title;
        _description.KeyProperty = description;
        _buttonConfirmText.KeyProperty = confirm;
        _buttonDisapproveText.KeyProperty = disapprove;
    }

    protected override void OnUnsubscribe()
    {
        _onConfirm.UnsubscribeAll();
        _onDisprove.UnsubscribeAll();
    }
}
