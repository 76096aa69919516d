using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A line of a list that can be tapped: an entry of a drop-down list, or a move of a game.</summary>
public sealed class TextRow : Component
{
    [Authored] private Label _text = null!;
    [Authored] private Image _back = null!;

    /// <summary>Marks the move from which a side line branches off.</summary>
    [Authored] private Node? _sign;
    [Authored] private FontStyle _plain = null!, _strong = null!;

    [Authored] public Color TextColor { get; set { field = value; UpdateColors(); } }

    /// <summary>Of the row that <see cref="IsCurrent"/>, and of its text.</summary>
    [Authored] public Color CurrentColor { get; set { field = value; UpdateColors(); } }
    [Authored] public Color CurrentTextColor { get; set { field = value; UpdateColors(); } }

    /// <summary>Without cutting the text.</summary>
    public float FullWidth => _text.PreferredWidth + Box.Size.X - _text.Box.Size.X;

    public string Text => _text.Text;

    public bool IsCurrent { get; set { field = value; UpdateColors(); } }

    public void Show(string text, Action clicked, bool isBranch = false)
    {
        _text.Text = text;
        _sign?.Active = isBranch;
        Node.Get<Button>()!.Clicked += clicked;
    }

    protected override void OnActivated() => UpdateColors();

    private void UpdateColors()
    {
        if (!On) return;        // a template sets the colours first
        _back.Color = IsCurrent ? CurrentColor : Color.Clear;
        _text.Font = IsCurrent ? _strong : _plain;
        _text.Color = IsCurrent ? CurrentTextColor : TextColor;
    }
}
