using System.Globalization;

namespace KivoChess.Ui;

/// <summary>A line of text under the player's hands. What he sees as one character stays whole, however many codes it takes.</summary>
internal sealed class EditedLine
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>Where the selection began; at the caret nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    /// <summary>Between which codes the caret may stand.</summary>
    public static int[] CaretPositionsIn(string text) => [.. StringInfo.ParseCombiningCharacters(text), text.Length];

    public void Set(string text) => (Text, Caret, Anchor) = (text, text.Length, text.Length);

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    public void MoveTo(int place, bool selects)
    {
        Caret = place;
        if (!selects) Anchor = place;
    }

    /// <summary>In place of what is selected.</summary>
    public void ReplaceSelection(string text)
    {
        var start = Start;
        Text = Text[..start] + text + Text[End..];
        Caret = Anchor = start + text.Length;
    }

    /// <summary>What is selected, or else everything from the caret to here.</summary>
    public void Delete(int to)
    {
        if (Anchor == Caret) Caret = to;
        ReplaceSelection("");
    }

    /// <summary>One character on, or to the beginning of the next word.</summary>
    public int Next(bool word)
    {
        var place = CaretPositionsIn(Text).FirstOrDefault(place => place > Caret, Text.Length);
        while (word && place < Text.Length && !IsWordStart(place)) place++;
        return place;
    }

    public int Previous(bool word)
    {
        var place = CaretPositionsIn(Text).LastOrDefault(place => place < Caret);
        while (word && place > 0 && !IsWordStart(place)) place--;
        return place;
    }

    private bool IsWordStart(int place) => char.IsWhiteSpace(Text[place - 1]) && !char.IsWhiteSpace(Text[place]);
}
