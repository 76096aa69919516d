using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Title of a segment. It consists of two labels in the same place, one for the selected state and one for the other.
/// </summary>
public sealed class SegmentTitle(Label selectedText, Label deselectedText)
{
    private Color _selectedColor = selectedText.Color;
    private Color _deselectedColor = deselectedText.Color;
    private Tween? _sequence;
    private bool _isSelected;

    public void SetText(string text) => selectedText.Text = deselectedText.Text = text;

    public void SetColors(Color selected, Color deselected)
    {
        _selectedColor = selected;
        _deselectedColor = deselected;
        Show(_isSelected, seconds: 0);
    }

    /// <summary>
    /// Changes the state with an animation that begins with the current look, even during an earlier change.
    /// </summary>
    public void Show(bool isSelected, float seconds)
    {
        _isSelected = isSelected;
        _sequence?.Stop();
        var (shown, color, hidden) = isSelected
            ? (selectedText, _selectedColor, deselectedText)
            : (deselectedText, _deselectedColor, selectedText);
        shown.Node.Active = true;
        shown.Color = color.WithAlpha(shown.Color.A);
        if (seconds > 0)
        {
            _sequence = new Sequence()
                .Then(shown.FadeTo(color.A, seconds).Ease(Eases.InOutQuart))
                .With(hidden.FadeTo(0, seconds).Ease(Eases.InOutQuart))
                .OnDone(() => hidden.Node.Active = false);
            return;
        }
        shown.Color = color;
        hidden.Color = hidden.Color.WithAlpha(0);
        hidden.Node.Active = false;
    }
}
