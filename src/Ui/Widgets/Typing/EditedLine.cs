using System.Globalization;

namespace KivoChess.Ui;

/// <summary>
/// A line of text with a caret and a selection. The caret never splits a visible character, such as an emoji, that
/// consists of several codes.
/// </summary>
internal sealed class EditedLine
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>Start of the selection. Nothing is selected if it is equal to the caret.</summary>
    public int Anchor { get; private set; }

    public int SelectionStart => Math.Min(Caret, Anchor);
    public int SelectionEnd => Math.Max(Caret, Anchor);
    public string Selected => Text[SelectionStart..SelectionEnd];

    /// <summary>Returns all possible positions of the caret in a text.</summary>
    public static int[] CaretPositionsIn(string text) => [.. StringInfo.ParseCombiningCharacters(text), text.Length];

    public void Set(string text)
    {
        Text = text;
        Caret = text.Length;
        Anchor = text.Length;
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }

    public void MoveTo(int place, bool selects)
    {
        Caret = place;
        if (!selects)
            Anchor = place;
    }

    /// <summary>Replaces the selection, or inserts the text at the caret.</summary>
    public void ReplaceSelection(string text)
    {
        var start = SelectionStart;
        Text = Text[..start] + text + Text[SelectionEnd..];
        Caret = Anchor = start + text.Length;
    }

    /// <summary>
    /// Deletes the selection. If nothing is selected, deletes the text between the caret and this position.
    /// </summary>
    public void Delete(int to)
    {
        if (Anchor == Caret)
            Caret = to;
        ReplaceSelection("");
    }

    /// <summary>Returns the position after the next character, or the start of the next word.</summary>
    public int NextCaretPosition(bool word)
    {
        var place = CaretPositionsIn(Text).FirstOrDefault(place => place > Caret, Text.Length);
        while (word && place < Text.Length && !IsWordStart(place))
            place++;
        return place;
    }

    public int PreviousCaretPosition(bool word)
    {
        var place = CaretPositionsIn(Text).LastOrDefault(place => place < Caret);
        while (word && place > 0 && !IsWordStart(place))
            place--;
        return place;
    }

    private bool IsWordStart(int place) => char.IsWhiteSpace(Text[place - 1]) && !char.IsWhiteSpace(Text[place]);
}
