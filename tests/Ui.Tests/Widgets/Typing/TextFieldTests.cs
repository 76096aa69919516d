/*
 * Tests typing, the caret, selection and keyboard focus in text fields. Start builds a small world
 * with two copies of the same widget, and the tests then send taps, keys and text through the run.
 * Some results are read from the field's text, others from the label and caret inside it.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Widgets;

/// <summary>Tests two text fields, the second of which only accepts digits.</summary>
public sealed class TextFieldTests
{
    /// <summary>
    /// Texts are typed, with "_" for a space. Names of keys are pressed, with "+" for Shift and "^" for Control. In the
    /// result, "|" marks the caret.
    /// </summary>
    [Theory]
    [InlineData("abc Left", "ab|c")]
    [InlineData("abc Home Delete Right", "b|c")]
    [InlineData("one_two_ ^Left", "one |two ")]
    [InlineData("one_two ^Backspace", "one |")]
    [InlineData("abcd Left +Left +Left", "a|d")]
    [InlineData("abcd Left +Left +Left Left", "a|bcd")]
    [InlineData("abc +Home Cut Paste Paste", "abcabc|")]
    [InlineData("abc +Home Copy End Paste", "abcabc|")]
    [InlineData("a👍🏽 Backspace", "a|")]
    [InlineData("مرحبا Right Left Left Right", "مرحب|ا")]
    public void Editing_keys_work_as_in_other_programs(string keys, string text)
    {
        using var run = Start(out var field, out _);
        run.Tap(field);
        // Words are separated by exactly one space, as an empty word would fail at word[0].
        foreach (var word in keys.Split(' '))
        {
            var held =
                word[0] == '+' ? Modifiers.Shift
                : word[0] == '^' ? Modifiers.Control
                : Modifiers.None;
            // A word that names a key is pressed and any other is typed. TryParse also accepts
            // numbers, so a word of digits would be pressed as a key.
            if (Enum.TryParse<Key>(word.TrimStart('+', '^'), out var key))
                run.Press(key, held);
            else
                run.Type(word.Replace('_', ' '));
        }
        // The mark is typed at the caret and replaces a selection. In "abcd Left +Left +Left" the
        // letters b and c are selected, which gives "a|d". One more Left only drops the selection,
        // which gives "a|bcd".
        run.Type("|");
        Assert.Equal(text, field.Text);
    }

    [Fact]
    public void One_field_at_a_time_has_the_keyboard()
    {
        using var run = Start(out var field, out var number);
        var entered = 0;
        number.EnterPressed += () => entered++;
        // No field has the keyboard yet, so this text goes nowhere.
        run.Type("lost");
        run.Tap(field);
        run.Type("a");
        run.Press(Key.Tab);
        run.Type("x12");
        run.Press(Key.Tab, Modifiers.Shift);
        run.Type("b");
        run.Press(Key.Tab);
        run.Type("3456");
        // Tab selects the old content, so "b" replaces "a" and the new digits replace "12". The x
        // was refused, and the 6 exceeds the limit of three characters.
        Assert.Equal(("b", "345"), (field.Text, number.Text));

        run.Press(Key.Enter);
        run.Press(Key.Left);
        Assert.Equal(1, entered);
        // After Enter the field no longer takes keys, so Left arrives in the world's input.
        Assert.Equal([Key.Left], run.World.Input.Keys);
        run.Tap(field);
        run.Back();
        // The field uses up the back key to end typing, so nothing else reacts to it.
        Assert.False(field.IsTyping || run.World.Input.BackPressed);
        run.Tap(field);
        run.Tap(run.World.Camera.FromPixels(new(5, 5)));
        Assert.Null(run.World.Keyboard.Owner);
        run.Tap(field);
        // A hidden field has to give up the keyboard, or it would go on receiving keys.
        field.Node.Active = false;
        Assert.Null(run.World.Keyboard.Owner);
    }

    [Fact]
    public void The_caret_is_always_visible_and_tags_are_shown_as_typed()
    {
        using var run = Start(out var field, out _);
        var (text, caret, view) = (
            run.Find<Label>("Field/View/Text"),
            run.Find<Box>("Field/View/Caret"),
            run.Find<Box>("Field/View")
        );
        run.Tap(field);
        run.Type("<size=9>");
        // The caret stands behind the full width of the tag, so the tag is shown as text and not
        // applied.
        Assert.Equal(text.WidthOf("<size=9>"), caret.Offset.X, 0.5f);
        run.Type(" is no tag in what somebody writes");
        // The text is now wider than the view and scrolls, which keeps the caret within 3 units of
        // the right edge.
        Assert.InRange(caret.Offset.X, view.Size.X - 3, view.Size.X);
        run.Press(Key.Home);
        Assert.Equal(0, caret.Offset.X);

        run.Press(Key.SelectAll);
        run.Type("مرحبا");
        // The label gets the joined letter forms in the order in which they are drawn from left to
        // right.
        Assert.Equal("ﺎﺒﺣﺮﻣ", text.Text);
        // Text written from right to left ends on the left, so the caret stands one text width
        // from the view's right edge. Home then moves it to that edge.
        Assert.Equal(view.Size.X - text.WidthOf(text.Text), caret.Offset.X, 3f);
        run.Press(Key.Home);
        Assert.InRange(caret.Offset.X, view.Size.X - 3, view.Size.X);
    }

    /// <summary>
    /// Creates the fields and returns the run, which the caller has to dispose.
    /// </summary>
    private static TestRun Start(out TextField field, out TextField number)
    {
        var run = TestRun.Start(static world =>
        {
            _ = new Appearance(world);
            var canvas = new Box("Canvas") { Anchors = Anchors.Fill };
            canvas.Add<Canvas>();
            canvas.Add<CanvasScalerUtil>();
            world.Assets.Load<TextField>("widgets/text-field").Copy(canvas);
            var number = world.Assets.Load<TextField>("widgets/text-field").Copy(canvas);
            // Both copies start with the same name, and this one needs its own to be found below.
            number.Node.Name = "Number";
            number.Box.Offset = new(0, -60);
            // Sets the fields by name, so renaming them in TextField breaks this.
            Fields.Set(number, "allowed", "0123456789");
            Fields.Set(number, "longest", 3);
            _ = world.Window;
        });
        run.Frames(2);
        // The static lambda can't assign the out parameters, so the fields are looked up
        // afterwards.
        field = run.Find<TextField>("Field");
        number = run.Find<TextField>("Number");
        return run;
    }
}
