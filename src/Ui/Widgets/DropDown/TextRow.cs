using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A row of text that can be tapped, such as an entry of a drop-down list or a move of a game.</summary>
public sealed class TextRow : Component
{
    [Authored]
    private Label _text = null!;

    [Authored]
    private Image _back = null!;

    /// <summary>Small sign beside a move that has a variation.</summary>
    [Authored]
    private Node? _sign;

    [Authored]
    private FontStyle _plain = null!;

    [Authored]
    private FontStyle _strong = null!;

    [Authored]
    public Color TextColor
    {
        get;
        set
        {
            field = value;
            UpdateColors();
        }
    }

    /// <summary>
    /// Background colour of the row if it <see cref="IsCurrent"/>. The text then has <see cref="CurrentTextColor"/>.
    /// </summary>
    [Authored]
    public Color CurrentColor
    {
        get;
        set
        {
            field = value;
            UpdateColors();
        }
    }

    [Authored]
    public Color CurrentTextColor
    {
        get;
        set
        {
            field = value;
            UpdateColors();
        }
    }

    /// <summary>Width of the row if its text is not cut.</summary>
    public float PreferredWidth => _text.PreferredWidth + Box.Size.X - _text.Box.Size.X;

    public string Text => _text.Text;

    public bool IsCurrent
    {
        get;
        set
        {
            field = value;
            UpdateColors();
        }
    }

    public void Show(string text, Action clicked, bool isBranch = false)
    {
        _text.Text = text;
        _sign?.Active = isBranch;
        Node.Get<Button>()!.Clicked += clicked;
    }

    protected override void OnActivated() => UpdateColors();

    private void UpdateColors()
    {
        if (!On)
            return; // a template sets the colours before the other parts exist
        _back.Color = IsCurrent ? CurrentColor : Color.Clear;
        _text.Font = IsCurrent ? _strong : _plain;
        _text.Color = IsCurrent ? CurrentTextColor : TextColor;
    }
}
