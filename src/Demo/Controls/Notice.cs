using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>A card that tells something until it is no longer true.</summary>
public sealed class Notice : Component
{
    [Authored] private Label _text = null!;

    public void Show(string text)
    {
        _text.Text = text;
        Node.Active = true;
    }

    public void Hide() => Node.Active = false;
}
