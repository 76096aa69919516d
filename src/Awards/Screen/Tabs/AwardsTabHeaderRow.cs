using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Heading of a year.</summary>
public sealed class AwardsTabHeaderRow : Component
{
    [Authored]
    private Label _text = null!;
    private float _sides;

    /// <param name="sides">Space on both sides of the text.</param>
    public void SetText(string text, float sides)
    {
        _text.Text = text;
        if (_sides == sides)
            return;
        _sides = sides;
        _text.Box.Insets = _text.Box.Insets with { Left = sides, Right = sides };
    }
}
