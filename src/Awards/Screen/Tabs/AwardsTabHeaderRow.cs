using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Heading of a year.</summary>
public sealed class AwardsTabHeaderRow : Component
{
    [Authored]
    private Label _text = null!;
    private float _sideMargin;

    /// <param name="sideMargin">Space on both sides of the text.</param>
    public void SetText(string text, float sideMargin)
    {
        _text.Text = text;
        if (_sideMargin == sideMargin)
            return;
        _sideMargin = sideMargin;
        _text.Box.Insets = _text.Box.Insets with { Left = sideMargin, Right = sideMargin };
    }
}
