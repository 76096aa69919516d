using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The title of a segment: two labels over each other, one for the chosen segment and one for the others.</summary>
public sealed class SegmentTitle(Label selectedText, Label deselectedText)
{
    private Color _selectedColor = selectedText.Color, _deselectedColor = deselectedText.Color;
    private Tween? _sequence;
    private bool _isSelected;

    public void SetText(string text) => selectedText.Text = deselectedText.Text = text;

    public void SetColors(Color selected, Color deselected)
    {
        (_selectedColor, _deselectedColor) = (selected, deselected);
        Show(_isSelected, seconds: 0);
    }

    /// <summary>Goes on from what can be seen now, also in the middle of the last change.</summary>
    public void Show(bool isSelected, float seconds)
    {
        _isSelected = isSelected;
        _sequence?.Stop();
        var (shown, color, hidden) = isSelected ? (selectedText, _selectedColor, deselectedText) : (deselectedText, _deselectedColor, selectedText);
        shown.Node.Active = true;
        shown.Color = color.WithAlpha(shown.Color.A);
        if (seconds > 0)
        {
            _sequence = new Sequence().Then(shown.FadeTo(color.A, seconds).Ease(Eases.InOutQuart)).With(hidden.FadeTo(0, seconds).Ease(Eases.InOutQuart))
                .OnDone(() => hidden.Node.Active = false);
            return;
        }
        shown.Color = color;
        hidden.Color = hidden.Color.WithAlpha(0);
        hidden.Node.Active = false;
    }
}
