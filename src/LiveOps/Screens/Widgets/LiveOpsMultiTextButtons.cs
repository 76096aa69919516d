/*
 * Writes a button's label from a text key that is chosen by the button's state. SetState in the
 * two sealed classes stores the new state and calls ManualUpdate, which reads the Key override and
 * hands it to SetText for the lookup. While the component is active, a language change runs the
 * same ManualUpdate, so the label follows both state and language.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>A button whose text depends on its state. The text keys belong to the event's texts.</summary>
public abstract class LiveOpsMultiTextButtonBase : Component
{
    [Authored]
    protected Label _text = null!;

    /// <summary>Key of the text for the button's state, or null if the button has no state yet.</summary>
    protected abstract string? Key { get; }

    /// <summary>
    /// The key is not remembered, so a text set directly lasts only until the next ManualUpdate
    /// that finds a non-null Key.
    /// </summary>
    public void SetText(string key, bool withFix)
    {
        var text = LiveOpsLocalization.Localization.GetValueByKey(
            key,
            LiveOpsConstants.LocalizationKey,
            useMainAsFallback: true
        );
        _text.Text = withFix && LiveOpsLocalization.IsArabic ? LiveOpsLocalization.FixArabic(text) : text;
    }

    public void ManualUpdate()
    {
        // A null Key leaves the label untouched, so going back to None keeps the last text.
        if (Key is { } key)
            SetText(key, withFix: true);
    }

    /// <summary>Updates the text, because the language may have changed while the button was hidden.</summary>
    protected override void OnActivated()
    {
        LiveOpsLocalization.LanguageChanged += ManualUpdate;
        ManualUpdate();
    }

    protected override void OnDeactivated() => LiveOpsLocalization.LanguageChanged -= ManualUpdate;
}

[PackSafe]
public sealed class LiveOpsMultiTextButtonTwoStates : LiveOpsMultiTextButtonBase
{
    public enum States
    {
        None = 0,
        Next = 1,
        Done = 2,
    }

    [Authored]
    private string _keyNext = "";

    [Authored]
    private string _keyDone = "";

    public States State { get; private set; }
    /// <summary>
    /// The last arm also catches values outside the enum, so (States)7 would show _keyDone.
    /// </summary>
    protected override string? Key =>
        State switch
        {
            States.None => null,
            States.Next => _keyNext,
            _ => _keyDone,
        };

    public void SetState(States state)
    {
        // State starts as None, so a first SetState(None) ends here without touching the label.
        if (state == State)
            return;
        State = state;
        ManualUpdate();
    }
}

[PackSafe]
public sealed class LiveOpsMultiTextButtonThreeStates : LiveOpsMultiTextButtonBase
{
    public enum States
    {
        None = 0,
        GoNext = 1,
        Current = 2,
        GoBack = 3,
    }

    [Authored]
    private string _keyGoNext = "";

    [Authored]
    private string _keyCurrent = "";

    [Authored]
    private string _keyGoBack = "";

    public States State { get; private set; }
    protected override string? Key =>
        State switch
        {
            States.None => null,
            States.GoNext => _keyGoNext,
            States.Current => _keyCurrent,
            _ => _keyGoBack,
        };

    public void SetState(States state)
    {
        if (state == State)
            return;
        State = state;
        ManualUpdate();
    }
}
