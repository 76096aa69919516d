/*
 * Shows a window with a title, a description and one button, all filled from a settings record.
 * Open only stores the record. ScreenId, OnShow and OnSubscribe read it later, so Open has to come
 * first, or the window uses the default texts and action. The controller decides what the button
 * does, and the view only passes keys and handlers to its authored controls.
 */
using KivoChess.Engine;
using KivoChess.GameServices;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Texts of an alert, and the action of its button. Without an action, the button closes the alert.</summary>
public sealed record AlertSettings(
    string TitleKey,
    string DescriptionKey,
    string ButtonKey,
    string ScreenId,
    Action? OnClick
)
{
    public AlertSettings()
        : this(
            "tutorial_popup_title",
            "tutorial_popup_description",
            "tutorial_popup_button",
            Constants.ScreenId.SkipTutorial,
            null
        ) { }
}

public sealed class AlertController : AbstractWindowController<AlertView>, IOpen<AlertSettings>
{
    private AlertSettings _settings = new();

    public override string ScreenId => _settings.ScreenId;

    public void Open(AlertSettings settings) => _settings = settings;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        _view.SetText(_settings.TitleKey, _settings.DescriptionKey, _settings.ButtonKey);
        base.OnShow(playAnimation, onComplete);
    }

    /// <summary>
    /// The action replaces going back and is not added to it, so an OnClick that should also close
    /// the window has to do that itself.
    /// </summary>
    protected override void OnSubscribe() => _view.Subscribe(_settings.OnClick ?? (() => _manager.Back()));
}

public sealed class AlertView : AbstractWindowView
{
    [Authored]
    private KivoButton _onOk = null!;

    [Authored]
    private LocalizedRichTextField _title = null!;

    [Authored]
    private LocalizedRichTextField _description = null!;

    [Authored]
    private LocalizedRichTextField _buttonText = null!;

    public void Subscribe(Action onOk) => _onOk.Subscribe(onOk);

    /// <summary>Sets the keys of the texts, so that an open alert changes with the language.</summary>
    public void SetText(string title, string description, string button)
    {
        _title.KeyProperty = title;
        _description.KeyProperty = description;
        _buttonText.KeyProperty = button;
    }

    protected override void OnUnsubscribe() => _onOk.UnsubscribeAll();
}
