using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>A line of a list that can be tapped: an entry of a drop-down list, or a move of a game.</summary>
public sealed class TextRow : Component
{
    private static readonly Color _currentText = Color.Parse("#1D4A36");

    [Authored] private Label _text = null!;
    [Authored] private Image _back = null!;

    /// <summary>Marks the move from which a side line branches off.</summary>
    [Authored] private Node? _sign;
    [Authored] private FontStyle _plain = null!, _strong = null!;

    /// <summary>Without cutting the text.</summary>
    public float FullWidth => _text.PreferredWidth + Box.Size.X - _text.Box.Size.X;

    public string Text => _text.Text;

    public bool IsCurrent { get; set { field = value; Paint(); } }

    public void Show(string text, Action clicked, bool isBranch = false)
    {
        _text.Text = text;
        _sign?.Active = isBranch;
        Node.Get<Button>()!.Clicked += clicked;
    }

    protected override void OnActivated()
    {
        ThemeManager.OnThemeChanged += Paint;
        Paint();
    }

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= Paint;

    private void Paint()
    {
        _back.Color = IsCurrent ? TileTints.Calm(TileTints.Legal) : Color.Clear;
        _text.Font = IsCurrent ? _strong : _plain;
        ThemeManager.GetColorStatic("Label", out var color);
        _text.Color = IsCurrent ? _currentText : color;
    }
}
