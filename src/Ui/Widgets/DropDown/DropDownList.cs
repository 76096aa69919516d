using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A button that shows the selected text and opens a list with all texts to choose from.</summary>
public sealed class DropDownList : Component
{
    [Authored]
    private Label _text = null!;

    [Authored]
    private Asset<OpenList> _list;

    private OpenList? _openList;
    private IReadOnlyList<string> _shortTexts = [];
    private int _value;

    /// <summary>Raised when the player or the code has selected another text.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Options { get; private set; } = [];

    /// <summary>Index of the selected text. A new value raises <see cref="Changed"/>.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (value == _value || value < 0 || value >= Options.Count)
                return;
            ShowValue(value);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Sets the texts and the selected one, without raising <see cref="Changed"/>.</summary>
    /// <param name="shortTexts">Shorter texts for the button, if the texts of the list are too long for it.</param>
    public void Show(IEnumerable<string> options, int value, IEnumerable<string>? shortTexts = null)
    {
        Options = [.. options];
        _shortTexts = shortTexts is null ? Options : [.. shortTexts];
        ShowValue(value);
    }

    protected override void OnStarted() => Node.Get<Button>()!.Clicked += Open;

    protected override void OnDeactivated() => _openList.AliveOrNull()?.Node.Destroy();

    private void Open()
    {
        _openList = _list.Value.Copy(Node.GetAbove<Canvas>()!.Root.Node);
        _openList.Show(this);
    }

    private void ShowValue(int value)
    {
        _value = value;
        _text.Text = _shortTexts.ElementAtOrDefault(value) ?? "";
    }
}
