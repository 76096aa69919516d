using System.Globalization;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>
/// Shows the score of a position as a number and as a bar, which White fills from the left. After a win the bar belongs
/// to the winner.
/// </summary>
public sealed class PositionBar : Component
{
    [Authored]
    private Label _text = null!;

    [Authored]
    private Image _white = null!;

    public void Show(ChessGameScoring? game)
    {
        const int Most = ChessBoardScoringMechanism.FullBarScore;
        var score = game?.PositionScore ?? 0;
        _text.Text = score.ToString(CultureInfo.InvariantCulture);
        _white.Fill = game?.ChessGameFinish?.WinColor is { } winner
            ? (winner.IsWhite ? 1 : 0)
            : Math.Clamp((score + Most) / (2f * Most), 0, 1);
    }
}
