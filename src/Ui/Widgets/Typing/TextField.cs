using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A text field with one line. Tab goes to the next field of the same window, Enter ends typing. Texts in right-to-left
/// languages are aligned to the right and prepared like in all labels.
/// </summary>
public sealed class TextField : Component, ITyping, IPress, IDrag, ISizeHook, IAppHook
{
    private const float BlinkSeconds = 0.5f;

    /// <summary>Visible area of a long text.</summary>
    [Authored]
    private Box _view = null!;

    [Authored]
    private Label _text = null!;

    [Authored]
    private Label _hint = null!;

    [Authored]
    private Image _caret = null!;

    [Authored]
    private Image _selection = null!;

    /// <summary>Frame that is visible while the field has the keyboard.</summary>
    [Authored]
    private Node _frame = null!;

    /// <summary>All characters that can be typed, such as digits. An empty text allows every character.</summary>
    [Authored]
    private string _allowed = "";

    [Authored]
    private int _longest = 200;

    private readonly EditedLine _line = new();
    private Routine? _blink;
    private float _textOffset;

    /// <summary>Raised when the player has pressed Enter. The field has already released the keyboard.</summary>
    public event Action? EnterPressed;

    /// <summary>Text of the field. Code can set characters that the player cannot type.</summary>
    public string Text
    {
        get => _line.Text;
        set
        {
            _line.Set(value);
            Show();
        }
    }

    public bool IsTyping => World.Keyboard.Owner == this;

    bool ITyping.WantsText => true;

    /// <summary>Gives the keyboard to the field and selects its text, like the Tab key does.</summary>
    public void StartTyping()
    {
        World.Keyboard.GiveTo(this);
        _line.SelectAll();
        Show();
    }

    protected override void OnActivated() => Show();

    protected override void OnDeactivated() => World.Keyboard.TakeFrom(this);

    void ISizeHook.OnSizeChanged() => Show();

    void IAppHook.OnFocus(bool focused) => Show(isCaretShown: focused);

    void IAppHook.OnQuit() { }

    void ITyping.OnTypingEnd()
    {
        _line.MoveTo(_line.Caret, selects: false);
        Show();
    }

    void ITyping.OnText(string text)
    {
        Insert(text);
        Show();
    }

    void ITyping.OnKey(Key key, Modifiers held)
    {
        var (selects, word) = ((held & Modifiers.Shift) != 0, (held & Modifiers.Control) != 0);
        switch (key)
        {
            case Key.Left or Key.Right:
                Step(forward: (key == Key.Right) != IsRightToLeft, selects, word);
                break;
            case Key.Home or Key.Up:
                _line.MoveTo(0, selects);
                break;
            case Key.End or Key.Down:
                _line.MoveTo(Text.Length, selects);
                break;
            case Key.Backspace:
                _line.Delete(_line.PreviousCaretPosition(word));
                break;
            case Key.Delete:
                _line.Delete(_line.NextCaretPosition(word));
                break;
            case Key.SelectAll:
                _line.SelectAll();
                break;
            case Key.Cut or Key.Copy when _line.Selected.Length > 0:
                Window.Clipboard = _line.Selected;
                if (key == Key.Cut)
                    _line.ReplaceSelection("");
                break;
            case Key.Paste:
                Insert(Window.Clipboard);
                break;
            case Key.Tab:
                GetNeighbour(selects ? -1 : 1).StartTyping();
                return;
            case Key.Enter:
                World.Keyboard.TakeFrom(this);
                World.Log.Notify(EnterPressed, static listener => listener());
                return;
        }
        Show();
    }

    void IPress.OnPress(Pointer pointer)
    {
        if (!Group.AllowsInput(Node))
            return;
        World.Keyboard.GiveTo(this);
        _line.MoveTo(CaretPositionAt(pointer), selects: false);
        Show();
    }

    void IPress.OnRelease(Pointer pointer) { }

    /// <summary>
    /// Leaves vertical drags to the list around the field, because only horizontal drags select text.
    /// </summary>
    void IDrag.OnDragBegin(Pointer pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (way.Y > way.X)
            pointer.PassOn();
    }

    void IDrag.OnDrag(Pointer pointer)
    {
        if (!IsTyping)
            return;
        _line.MoveTo(CaretPositionAt(pointer), selects: true);
        Show();
    }

    void IDrag.OnDragEnd(Pointer pointer) { }

    private bool IsRightToLeft => ArabicSupport.IsRightToLeft(Text);

    /// <summary>
    /// Moves the caret. If text is selected and Shift is not pressed, the caret only moves to the start or the end of
    /// the selection.
    /// </summary>
    private void Step(bool forward, bool selects, bool word) =>
        _line.MoveTo(
            _line.Selected.Length > 0 && !selects
                ? forward
                    ? _line.SelectionEnd
                    : _line.SelectionStart
                : forward
                    ? _line.NextCaretPosition(word)
                    : _line.PreviousCaretPosition(word),
            selects
        );

    /// <summary>
    /// Inserts text, for example from the clipboard. Removes line breaks and characters that are not allowed, and cuts
    /// text that is too long.
    /// </summary>
    private void Insert(string text)
    {
        var usable = string.Concat(
            text.ReplaceLineEndings(" ")
                .Where(character =>
                    !char.IsControl(character) && (_allowed.Length == 0 || _allowed.Contains(character))
                )
        );
        var room = Math.Max(0, _longest - Text.Length + _line.Selected.Length);
        if (usable.Length > room)
            usable = usable[..EditedLine.CaretPositionsIn(usable).Last(place => place <= room)];
        if (usable.Length > 0)
            _line.ReplaceSelection(usable);
    }

    private TextField GetNeighbour(int step)
    {
        var fields = (Node.GetAbove<TouchGate>()?.Node ?? World.Root)
            .AllBelow<TextField>()
            .Where(field => field.On)
            .ToList();
        return fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count];
    }

    private void Show() => Show(isCaretShown: true);

    private void Show(bool isCaretShown)
    {
        _text.Text = ToDisplayText(Text);
        _hint.Node.Active = Text.Length == 0;
        _frame.Active = IsTyping;

        var (caret, room) = (GetX(_line.Caret), _view.Size.X - _caret.Box.Size.X);
        var free = room - _text.PreferredWidth;
        _textOffset =
            free >= 0
                ? IsRightToLeft
                    ? free
                    : 0
                : Math.Clamp(Math.Clamp(_textOffset, free, 0), -caret, room - caret);
        _text.Box.Offset = new(_textOffset, 0);
        _caret.Box.Offset = new(_textOffset + caret, 0);
        var (from, to) = (GetX(_line.SelectionStart), GetX(_line.SelectionEnd));
        _selection.Box.Offset = new(_textOffset + MathF.Min(from, to), 0);
        _selection.Box.SetSize(Axis.Horizontal, MathF.Abs(to - from));

        _blink?.Stop();
        _caret.Enabled = false;
        if (IsTyping && isCaretShown)
            _blink = Start(Blink());
    }

    private IEnumerator<Wait> Blink()
    {
        while (true)
        {
            _caret.Enabled = !_caret.Enabled;
            yield return Wait.RealSeconds(BlinkSeconds);
        }
    }

    private int CaretPositionAt(Pointer pointer)
    {
        var x = pointer.PositionIn(_view).X - _view.Rect.Left - _textOffset;
        return EditedLine.CaretPositionsIn(Text).MinBy(place => MathF.Abs(GetX(place) - x));
    }

    /// <summary>
    /// Returns the distance of a caret position from the left end of the text. In right-to-left texts, the text after
    /// this position is on its left.
    /// </summary>
    private float GetX(int place) => _text.WidthOf(ToDisplayText(IsRightToLeft ? Text[place..] : Text[..place]));

    private static string ToDisplayText(string text) =>
        ArabicSupport.IsRightToLeft(text)
            ? ArabicSupport.FixCleanText(text, showTashkeel: true, useHinduNumbers: false)
            : text;
}
