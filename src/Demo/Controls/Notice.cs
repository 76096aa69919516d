using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>A card with a message, which stays until it is hidden.</summary>
public sealed class Notice : Component
{
    [Authored]
    private Label _text = null!;

    public void Show(string text)
    {
        _text.Text = text;
        Node.Active = true;
    }

    public void Hide() => Node.Active = false;
}
