using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>A line with the name of a side and a disc in its colour.</summary>
public sealed class ColorLine : Component
{
    private static readonly Color _dark = Color.Parse("#344861");

    [Authored]
    private Label _text = null!;

    [Authored]
    private Image _disc = null!;

    [Authored]
    private string _white = "";

    [Authored]
    private string _black = "";

    public void Show(ChessColor side)
    {
        _text.Text = side.IsWhite ? _white : _black;
        _disc.Color = side.IsWhite ? Color.White : _dark;
    }
}
