/*
 * Writes the text for Key into the label of the same node when started and after each language
 * change. Starting captures the layout before the first update, and destruction unsubscribes from
 * the controller that outlives this label's node.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Shows the text for a key in a label that keeps its own font. Arabic texts always use Eastern Arabic digits.
/// </summary>
[PackSafe]
public sealed class LocalizedTextField : Component
{
    private LocalizationControllerBase? _localization;
    private Label? _label;
    private MirroredLayout _layout = null!;

    [Authored]
    public string Key = "";

    [Authored]
    public bool NeedArabicScaleInverse = true;

    [Authored]
    public bool NeedArabicFix = true;

    protected override void OnStarted()
    {
        _localization = LocalizationControllerBase.Instance;
        _label = Node.Get<Label>();
        _layout = new(Node, _label);
        UpdateTextValue();
        if (_localization is not null)
            _localization.OnLanguageChange += UpdateTextValue;
    }

    protected override void OnDestroyed()
    {
        if (_localization is not null)
            _localization.OnLanguageChange -= UpdateTextValue;
    }

    public void UpdateTextValue()
    {
        // Ends calls made before the start, when _layout is still null.
        if (_label is null || _localization is null)
            return;
        var isArabic = _localization.Provider.IsArabic();
        // Runs for other languages too, since Apply(false) restores the stored layout after
        // Arabic.
        if (NeedArabicScaleInverse)
            _layout.Apply(isArabic, adjustPivot: false);
        var text = _localization.GetValueByKey(Key);
        // Fixes the text fresh from the table, not the label's current text, so repeated updates
        // never process it twice.
        _label.Text =
            isArabic && NeedArabicFix
                ? ArabicSupport.FixCleanText(text, showTashkeel: false, useHinduNumbers: true)
                : text;
    }
}
