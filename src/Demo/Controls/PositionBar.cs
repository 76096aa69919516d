using System.Globalization;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>Who stands better, as a number and as a bar that White fills from the left.</summary>
public sealed class PositionBar : Component
{
    [Authored] private Label _text = null!;
    [Authored] private Image _white = null!;

    public void Show(int score)
    {
        const int Most = ChessBoardScoringMechanism.MaxScore;
        _text.Text = score.ToString(CultureInfo.InvariantCulture);
        _white.Fill = Math.Clamp((score + Most) / (2f * Most), 0, 1);
    }
}
