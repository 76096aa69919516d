/*
 * Keeps one label's mirroring in step with the language, at the start if AutomaticFirstUpdate is
 * set and after each language change. The flag _isInverted records the state last applied, so
 * repeated calls to UpdateTextValue change nothing.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Mirrors a label a second time in a mirrored window, so that it can be read. Does not change its text.
/// </summary>
[PackSafe]
public sealed class RichArabicFixer : Component
{
    private LocalizationControllerBase? _localization;
    private MirroredLayout? _layout;
    private bool _isInverted;

    [Authored]
    public bool NeedArabicScaleInverse = true;

    [Authored]
    public bool AutomaticFirstUpdate = true;

    protected override void OnStarted()
    {
        // Searches below the node only if it has no label itself and is inactive in the tree.
        var label = Node.Get<Label>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Label>());
        if (label is not null)
            _layout = new(Node, label);
        _localization = LocalizationControllerBase.Instance;
        if (AutomaticFirstUpdate)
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
        // With _isInverted false, Arabic passes this check and mirrors the label; a second Arabic
        // notification then stops here.
        if (!NeedArabicScaleInverse || _localization is null || _localization.Provider.IsArabic() == _isInverted)
            return;
        _isInverted = !_isInverted;
        _layout?.Apply(_isInverted, adjustPivot: false);
    }
}
