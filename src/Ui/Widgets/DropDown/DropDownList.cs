using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A button that shows the chosen one of several texts, and opens the list of all.</summary>
public sealed class DropDownList : Component
{
    [Authored] private Label _text = null!;
    [Authored] private Asset<OpenList> _list;

    private OpenList? _openList;
    private IReadOnlyList<string> _shortTexts = [];
    private int _value;

    /// <summary>The player chose, or code did.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Options { get; private set; } = [];

    /// <summary>The place of the chosen text. Another one is told at once.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (value == _value || value < 0 || value >= Options.Count) return;
            ShowValue(value);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Other texts, and which of them is chosen. Nobody is told.</summary>
    /// <param name="shortTexts">What the button shows of them, if they are too long for it.</param>
    public void Show(IEnumerable<string> options, int value, IEnumerable<string>? shortTexts = null)
    {
        Options = [.. options];
        _shortTexts = shortTexts is null ? Options : [.. shortTexts];
        ShowValue(value);
    }

    protected override void OnStarted() => Node.Get<Button>()!.Clicked += Open;

    protected override void OnDeactivated() => _openList.OrNull()?.Node.Destroy();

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
