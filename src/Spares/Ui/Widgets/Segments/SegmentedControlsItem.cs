/*
 * Shows one segment with its title, an optional counter and a button. Init has to come before the
 * other methods, because it creates the title object that SetText and SetSelection pass their work
 * to.
 */
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Ui;

public sealed class SegmentedControlsItem : Component
{
    [Authored]
    private Label _selectedText = null!;

    [Authored]
    private Label _deselectedText = null!;

    [Authored]
    private Label _counterText = null!;

    [Authored]
    private Button _button = null!;

    [Authored]
    private Node _counterObject = null!;
    private SegmentTitle _title = null!;
    private float _selectionDuration;

    internal void Init(string text, int counter, float selectionDuration, Action onClick)
    {
        _title = new(_selectedText, _deselectedText);
        // Starts deselected without animation, matching the owner, which has no selection after
        // its own Init.
        _title.Show(isSelected: false, seconds: 0);
        _selectionDuration = selectionDuration;
        SetText(text);
        SetCounter(counter);
        _button.Clicked += onClick;
    }

    public void SetText(string text) => _title.SetText(text);

    public void SetSelection(bool isSelected, bool animated) =>
        _title.Show(isSelected, animated ? _selectionDuration : 0);

    public void SetCounter(int count)
    {
        _counterObject.Active = count != 0;
        var text = count.ToString(CultureInfo.InvariantCulture);
        var language = LocalizationControllerBase.Instance?.Provider;
        // For Arabic the digits go through the Arabic text support first. Other languages, or a
        // missing provider, show the plain number.
        _counterText.Text =
            language?.IsArabic() == true ? ArabicSupport.Fix(text, showTashkeel: false, language.UseHindu) : text;
    }
}
