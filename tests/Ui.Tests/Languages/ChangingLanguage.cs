/*
 * Switches the language of a small window and checks the text, direction, place and line breaks of
 * its labels. BuildWindow creates an Appearance and a window with a TransformArabicFixer, and
 * binds three labels to text keys. Arabic turns the whole window by a horizontal scale of -1, so a
 * label has to be turned back to stay readable. Tests record a label with LookOf before a change
 * and compare it afterwards.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class ChangingLanguage
{
    /// <summary>
    /// A record compares by value, so one assertion covers all these properties, and "with" can
    /// replace just the text.
    /// </summary>
    private sealed record Look(string Text, TextAlign Align, Vector2 Scale, Vector2 Pivot, Vector2 Offset, Vector3 Place);

    [Fact]
    public void The_window_turns_round_for_Arabic_and_back_while_it_is_open()
    {
        using var run = TestRun.Start(BuildWindow);
        run.Frames(1);
        var (title, version) = (run.Find<Label>("Window/Title"), run.Find<Label>("Window/Version"));
        // The window's position serves as the axis round which the labels are mirrored.
        var (before, middle) = (LookOf(title), run.Find<Node>("Window").WorldPosition.X);
        Assert.Equal("Settings", title.Text);

        run.Choose(language: "ar");
        Assert.Equal(ArabicSupport.Fix("الإعدادات"), title.Text);
        // A positive M11 means that the label's own X axis still points to the right, although its
        // window is turned.
        Assert.True(title.Node.ToWorld.M11 > 0, "the text is mirrored");
        Assert.Equal(TextAlign.Right | TextAlign.Middle, title.Align);
        // A point x mirrored at m lies at 2m - x: with m = 100, 30 becomes 170.
        Assert.Equal(2 * middle - before.Place.X, title.Node.WorldPosition.X, 0.01f);
        run.Picture("window-ar");

        run.Choose(language: "de");
        // German runs from left to right like English, so everything except the text must be as it
        // was at first.
        Assert.Equal(before with { Text = "Einstellungen" }, LookOf(title));
        run.Choose(language: "en");
        Assert.Equal(before, LookOf(title));
        // The field was given no values, so its placeholder stays visible.
        Assert.Equal("Version {0}", version.Text);
    }

    [Fact]
    public void Long_texts_break_anew_at_every_width()
    {
        using var run = TestRun.Start(BuildWindow, options: new() { Language = "ar" });
        var (label, box) = (run.Find<Label>("Window/Text"), run.Find<Box>("Window/Text"));
        run.Frames(1);
        var narrow = label.Text;
        Assert.Contains('\n', narrow);

        box.SetSize(Axis.Horizontal, 2000);
        run.Frames(1);
        Assert.DoesNotContain('\n', label.Text);

        box.SetSize(Axis.Horizontal, 250);
        run.Frames(1);
        // The same breaks must return after the text stood on one line. This works only if each
        // width starts from the whole text and not from lines broken earlier.
        Assert.Equal(narrow, label.Text);
    }

    [Fact]
    public void What_is_hidden_turns_when_it_is_shown()
    {
        using var run = TestRun.Start(BuildWindow);
        var window = run.Find<Box>("Window");
        window.Active = false;
        run.Choose(language: "ar");
        // A hidden window keeps its old direction, and showing it applies the new one at once,
        // without a frame in between.
        Assert.Equal(1, window.Scale.X);
        window.Active = true;
        Assert.Equal(-1, window.Scale.X);

        window.Active = false;
        // Two changes while hidden end at the language that the window already shows. It must stay
        // turned and not be turned a second time.
        run.Choose(language: "en");
        run.Choose(language: "ar");
        window.Active = true;
        Assert.Equal(-1, window.Scale.X);
    }

    [Fact]
    public void A_label_that_is_gone_no_longer_listens()
    {
        using var run = TestRun.Start(BuildWindow);
        run.Frames(1);
        var title = run.Find<Label>("Window/Title");
        title.Node.Destroy();
        run.Choose(language: "de");
        // The label object can still be read after its node is destroyed, and it keeps the last
        // text it had.
        Assert.Equal("Settings", title.Text);
    }

    private static Look LookOf(Label label) =>
        new(label.Text, label.Align, label.Node.Scale, label.Box.Pivot, label.Box.Offset, label.Node.WorldPosition);

    private static void BuildWindow(World world)
    {
        _ = new Appearance(world);
        var canvas = new Box("Canvas", world.Root);
        canvas.Add<Canvas>().Units = new(375, 667);
        var window = new Box("Window", canvas);
        window.Fill();
        window.Add<TransformArabicFixer>();
        var background = window.Add<Image>();
        window.Add<ThemedColorCommon>().Key = nameof(CommonThemeColor.Background);
        // The themed color must leave the image switched on.
        Assert.True(background.On);

        Text("Title", "settings_title", ProjectFontStyle.LargeTitleBold, top: 40, width: 250);
        Text("Text", "restart_popup_body", ProjectFontStyle.BodyDefault, top: 100, width: 250);
        Text("Version", "about_app_version", ProjectFontStyle.FootnoteDefault, top: 220, width: 250);

        // Adds a label that is 16 from the left edge and 80 high. It starts aligned to the left,
        // which is what Arabic has to change.
        void Text(string name, string key, ProjectFontStyle style, float top, float width)
        {
            var box = new Box(name, window) { Pivot = new(0, 1) };
            box.Place(Edge.Left, 16, width);
            box.Place(Edge.Top, top, 80);
            var label = box.Add<Label>();
            (label.Align, label.Color) = (TextAlign.Left | TextAlign.Middle, Color.Parse("#344861"));
            var field = box.Add<LocalizedRichTextField>();
            (field.ProjectFontStyle, field.KeyProperty) = (style, key);
        }
    }
}
