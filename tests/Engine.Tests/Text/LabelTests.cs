/*
 * Checks how a label measures its text, breaks it into lines, reads tags, picks an automatic size
 * and shortens what does not fit. Nothing is drawn: the tests set properties and read the lines
 * and sizes right afterwards. Expected lines are written as one string with a bar between them,
 * and Cut turns the label's lines back into text for the comparison. Many tests first measure a
 * sample text and use its width for the box, so they depend on no exact font measures.
 */
namespace KivoChess.Engine.Tests.Text;

public sealed class LabelTests : IDisposable
{
    private const string Paragraph =
        "Every game is saved after each move, so you can leave at any time and go on where you stopped.";

    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Setting_a_text_updates_its_size_and_its_lines_at_once()
    {
        var label = Label("Check", 300, 100);
        var oneLine = label.PreferredHeight;
        var word = label.PreferredWidth;

        label.Text = Paragraph;
        Assert.True(label.PreferredWidth > word);
        Assert.True(label.Lines.Count > 1);
        // The preferred height belongs to the wrapped text, so it grows with each line, while the
        // preferred width above is that of the unwrapped text.
        Assert.Equal(oneLine * label.Lines.Count, label.PreferredHeight, 0.01);

        // In a box with exactly the text's own width, the text needs only one line.
        label.Box.ExtraSize = new(label.PreferredWidth, 100);
        Assert.Single(label.Lines);
        Assert.Equal(oneLine, label.HeightFor(label.PreferredWidth), 0.01);

        label.Text = "";
        Assert.Empty(label.Lines);
        Assert.Equal(0, label.PreferredHeight);
    }

    [Theory]
    [InlineData("one two three", "one two", "one two|three")]
    [InlineData("one two   three", "one two", "one two|three")] // spaces at a line break belong to no line
    [InlineData("one two\nthree", "one two three", "one two|three")]
    [InlineData("one\n\ntwo\n", "one two", "one||two|")]
    [InlineData("one two\u00A0three", "two three", "one|two\u00A0three")] // a non-breaking space
    [InlineData("a abcdefgh b", "abcd", "a|abcd|efgh|b")]
    [InlineData("ab", "", "a|b")]
    [InlineData("😀😀", "", "😀|😀")] // a surrogate pair is never split
    [InlineData("e\u0301e\u0301", "", "e\u0301|e\u0301")] // a letter is never separated from its accent
    [InlineData("<color=#FF0000>one</color> two", "one", "<color=#FF0000>one</color>|two")]
    public void Lines_end_at_the_last_space_that_fits(string text, string widest, string lines)
    {
        // The label first holds the sample text, only to measure it. The box then gets exactly
        // that width, and the real text must come after this step. With "abcd" as the sample,
        // "abcdefgh" is too wide for any line and is split into "abcd" and "efgh".
        var label = Label(widest, 0, 0);
        label.Box.ExtraSize = new(label.PreferredWidth, 100);
        label.Text = text;
        Assert.Equal(lines, string.Join('|', Cut(label)));
    }

    [Theory]
    [InlineData("one two three four", "one two three", "one two|three four")]
    [InlineData("one two", "one two", "one two")]
    [InlineData("abcdefgh b", "abcdefgh", "abcdefgh|b")]
    public void Balancing_the_lines_of_a_text_does_not_add_another_line(string text, string widest, string lines)
    {
        var label = Label(widest, 0, 0);
        label.Box.ExtraSize = new(label.PreferredWidth, 100);
        // Filling each line as far as possible would give "one two three" and "four". Evened out,
        // the same two lines become "one two" and "three four".
        label.EvenLines = true;
        label.Text = text;
        Assert.Equal(lines, string.Join('|', Cut(label)));
    }

    [Fact]
    public void The_lines_of_a_wrapped_text_can_be_shown_in_reverse_order()
    {
        // Arabic text is stored in drawing order. Its first line therefore contains its end, and the lines have to be
        // reversed.
        var label = Label(
            "\uFE9E\uFEE7\uFEAE\uFEC4\uFEB8\uFEDF\uFE8D \uFE90\uFECC\uFEDF\uFE8D \uFE90\uFECC\uFEDF\uFE8D \uFE9E\uFEE7\uFEAE\uFEC4",
            60,
            200
        );
        var lines = Cut(label);
        Assert.True(lines.Length >= 2);
        // Both heights would be equal if the text had only one line, and reversing would then
        // prove nothing.
        Assert.NotEqual(label.Lines[0].Height, label.PreferredHeight, 0.01f);

        // Each piece already fits the box, so the line breaks put in here are the only ones and
        // the pieces come back unchanged.
        label.Text = string.Join('\n', lines.Reverse());
        Assert.Equal(lines.Reverse(), Cut(label));
    }

    [Theory]
    [InlineData("<color=#2E86ED>Mate</color> in <alpha=#80>two</alpha>", "Mate in two")]
    [InlineData("<color=#2E86ED80>Mate</color></size></alpha>", "Mate")]
    [InlineData("<size=16>Mate</size>", "Mate")]
    [InlineData("<b>Mate</b>", null)]
    [InlineData("<color=red>Mate", null)]
    [InlineData("<alpha=#8>Mate", null)]
    [InlineData("<size=-4>Mate", null)]
    [InlineData("<size=1e9>Mate", null)]
    [InlineData("<color=#2E86ED", null)]
    [InlineData("3 < 4 > 2", null)]
    public void Tags_need_no_space_and_other_angle_brackets_are_text(string text, string? shown)
    {
        var label = Label(text, 0, 0);
        var width = label.PreferredWidth;
        if (shown is null)
        {
            // A text without valid tags must be shown in full, which means one glyph for each
            // character. A tag that was recognised would leave fewer glyphs than the text has
            // characters.
            var shaped = new ShapedText();
            shaped.Shape(text, _world.Shared<DefaultFont>().Style);
            Assert.Equal(text.Length, shaped.Glyphs.Count);
            return;
        }
        label.Text = shown;
        // A small tolerance, because letters on both sides of a tag are not kerned.
        Assert.Equal(label.PreferredWidth, width, 0.7);
    }

    [Fact]
    public void A_size_in_a_tag_raises_its_line_and_shrinks_with_the_text()
    {
        var label = Label("one\n<size=32>two</size>\nthree", 300, 300);
        label.Size = 16;
        // The tag asks for 32 and the label has 16, so the middle line is twice as high as its
        // neighbours.
        Assert.Equal(label.Lines[0].Height * 2, label.Lines[1].Height, 0.01);
        Assert.Equal(label.Lines[0].Height, label.Lines[2].Height, 0.01);

        // Half the height needs half the size, 16 to 8. The tagged line must shrink from 32 to 16
        // with it, or it would no longer be twice as high.
        label.Box.ExtraSize = new(300, label.PreferredHeight / 2);
        label.AutoSize = true;
        Assert.Equal(8, label.Size);
        Assert.Equal(label.Lines[0].Height * 2, label.Lines[1].Height, 0.01);
    }

    [Fact]
    public void Automatic_size_is_the_largest_that_fits_without_breaking_a_word()
    {
        var label = Label(Paragraph, 200, 60);
        label.Size = 30;
        label.AutoSize = true;
        var size = label.Size;
        Assert.InRange(size, 5, 29);
        // Automatic sizes go in steps of one half. 12.5 doubles to 25 and comes back unchanged,
        // while 12.3 would come back as 12.5 and fail.
        Assert.Equal(size, MathF.Round(size * 2) / 2);
        Assert.True(Height(label) <= 60);

        label.AutoSize = false;
        // The size that was set is kept beside the automatic one and returns when the automatic
        // size is switched off.
        Assert.Equal(30, label.Size);
        // One step more must overflow the box, which proves that the size found was the largest
        // one.
        label.Size = size + 0.5f;
        Assert.True(label.PreferredHeight > 60);

        label.AutoSize = true;
        label.MaxSize = 12;
        // This text has room to spare, so the upper limit decides its size.
        label.Text = "Two words";
        Assert.Equal(12, label.Size);

        label.MaxSize = 100;
        label.Text = "Schwierigkeitsgrade";
        // A single line with the whole word shows that the size went down to fit the width,
        // instead of the word being split.
        Assert.Equal([label.Text], Cut(label));
    }

    [Fact]
    public void A_copied_label_has_the_size_that_was_set()
    {
        var label = Label(Paragraph, 200, 60);
        label.Size = 30;
        label.AutoSize = true;
        Assert.NotEqual(30, label.Size);
        var copy = label.Copy();
        // The copy shows the same automatic size, but it must also carry the hidden 30, which
        // appears once its automatic size is off.
        Assert.Equal(label.Size, copy.Size);
        copy.AutoSize = false;
        Assert.Equal(30, copy.Size);
    }

    [Fact]
    public void A_column_gives_its_texts_the_height_that_they_need()
    {
        var column = new Box("column") { ExtraSize = new(200, 0) };
        var stack = column.Add<Stack>();
        stack.Axis = Axis.Down;
        stack.SpreadWidth = true;
        column.Add<Fit>().Height = true;
        Label[] labels = [new Box("first", column).Add<Label>(), new Box("second", column).Add<Label>()];
        // The long text between two short ones checks that the rows grow and also shrink again.
        foreach (var text in (string[])["Short", Paragraph, "Short"])
        {
            labels[0].Text = labels[1].Text = text;
            // Runs the layout at once, so the sizes can be read without a frame.
            column.LayOutNow();
            Assert.All(labels, label => Assert.Equal(Height(label), label.Box.Size.Y, 0.01));
            Assert.Equal(labels.Sum(Height), column.Size.Y, 0.01);
        }
    }

    [Theory]
    [InlineData(Overflow.Dots, true)]
    [InlineData(Overflow.Dots, false)]
    [InlineData(Overflow.Cut, true)]
    [InlineData(Overflow.Cut, false)]
    public void Text_that_does_not_fit_is_cut_off_with_or_without_dots(Overflow overflow, bool wrap)
    {
        var label = Label(Paragraph, 150, 45);
        label.Wrap = wrap;
        label.Overflow = overflow;
        // The box is high enough for two lines. Without wrapping there is one line, cut at the
        // box's width.
        Assert.Equal(wrap ? 2 : 1, label.Lines.Count);
        Assert.All(label.Lines, line => Assert.True(line.Width <= 150.1f));
        Assert.Equal(overflow == Overflow.Dots, label.Lines[^1].Dots);
        // Spaces at a line break belong to no line, so joining with one space rebuilds the start
        // of the paragraph. This also shows that the dots are only a flag and not part of the
        // line's characters.
        Assert.StartsWith(string.Join(' ', Cut(label)), Paragraph, StringComparison.Ordinal);

        label.Text = "Fits";
        Assert.Equal(["Fits"], Cut(label));
        Assert.False(label.Lines[0].Dots);
    }

    [Fact]
    public void Shaped_Arabic_text_is_shortened_on_the_left()
    {
        // Twelve words of five equal letters, with eleven spaces between them, make 71 characters.
        var text = string.Join(' ', Enumerable.Range(0, 12).Select(word => new string((char)(0xFE8D + word), 5)));
        var label = Label(text, 150, 45);
        label.Wrap = false;
        label.Overflow = Overflow.Dots;
        var line = Assert.Single(label.Lines);
        // This text is stored in drawing order, so its beginning is on the right. First above 10
        // means that characters were dropped on the left, and the sum below means that the line
        // still reaches the end of the text.
        Assert.True(line is { Dots: true, First: > 10, Width: > 100 and <= 150.1f });
        Assert.Equal(text.Length, line.First + line.Count);
    }

    [Fact]
    public void A_label_can_show_any_text_without_an_error()
    {
        // Among these are halves of surrogate pairs, control and invisible characters, unfinished
        // tags, very long texts and null.
        string[] texts =
        [
            "\uD83D",
            "\uDE00\uD83D",
            "a\uD800b",
            "\0\u0001\u007F",
            "\r\n\t\v\u2028",
            "\n\u0301",
            "\u200B\u200D\uFEFF\uFE0F",
            "<<<<>>>>",
            "<color=#",
            "\U0010FFFF",
            "\u202Eabc",
            new string('W', 20_000),
            new string('<', 50_000) + '>',
            string.Concat(Enumerable.Repeat(Paragraph + "\n", 200)),
            "     ",
            null!,
        ];
        // Zero, negative, undefined and huge sizes must all end in finite measures.
        foreach (var size in (float[])[0, -1, float.NaN, 1e30f])
        {
            var label = Label(Paragraph, 100, 30);
            label.Size = size;
            label.AutoSize = true;
            Assert.True(float.IsFinite(label.Size) && float.IsFinite(label.PreferredHeight));
        }
        foreach (var text in texts)
        {
            foreach (var width in (float[])[0, -5, 100])
            {
                foreach (var overflow in Enum.GetValues<Overflow>())
                {
                    var label = Label(text, width, 30);
                    label.Overflow = overflow;
                    // Automatic size is on for one kind of overflow only, so the texts pass
                    // through both ways of sizing.
                    label.AutoSize = overflow == Overflow.Cut;
                    Assert.True(float.IsFinite(label.PreferredWidth) && float.IsFinite(label.PreferredHeight));
                    // A line refers to a range of the text. A range beyond its end would make
                    // Substring throw, as in Cut.
                    Assert.All(label.Lines, line =>
                        Assert.True(line.First >= 0 && line.Count >= 0 && line.First + line.Count <= label.Text.Length)
                    );
                }
            }
        }
    }

    [Fact]
    public void Characters_are_drawn_in_the_order_given_whatever_their_script()
    {
        const string text = "\uFE9E\uFEE7\uFEAE \u0627\u0644 \u05D0\u05D1 ab";
        var shaped = new ShapedText();
        shaped.Shape(text, _world.Shared<DefaultFont>().Style);
        // Char is the index of a glyph's character. The plain sequence from 0 shows that nothing
        // was reordered, joined or left out, although the text mixes Arabic, Hebrew and Latin.
        Assert.Equal(Enumerable.Range(0, text.Length), shaped.Glyphs.Select(glyph => glyph.Char));
    }

    private static Label Label(string text, float width, float height)
    {
        var label = new Box("Label") { ExtraSize = new(width, height) }.Add<Label>();
        label.Text = text;
        return label;
    }

    /// <summary>
    /// Cuts by index from the text as it was set, so tags inside a line's range are included.
    /// </summary>
    private static string[] Cut(Label label) =>
        [.. label.Lines.Select(line => label.Text.Substring(line.First, line.Count))];

    private static float Height(Label label) => label.Lines.Sum(line => line.Height);
}
