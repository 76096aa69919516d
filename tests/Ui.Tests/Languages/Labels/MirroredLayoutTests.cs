/*
 * Checks that a window with four labels is mirrored for Arabic and restored for other languages,
 * with pictures as well as numbers. The tests change the language as a system setting and compare
 * each label with the Look taken before. PlaceOf measures a label in world space, so that edges
 * can be compared whether its box is turned or not. One label stretches with the window and the
 * others have a fixed width, because both kinds of layout must be mirrored.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class MirroredLayoutTests
{
    /// <summary>
    /// Holds a whole rectangle and not just a position, so a label that comes back with another
    /// width is noticed too.
    /// </summary>
    private sealed record Look(string Text, TextAlign Align, Vector2 Scale, Vector2 Pivot, Vector2 Offset, Rect Place);

    [Fact]
    public void An_open_window_is_mirrored_for_Arabic_and_restored_afterwards()
    {
        using var run = TestRun.Start(BuildWindow);
        run.Frames(1);
        var window = run.Find<Box>("Window");
        // The title is built first and is expected at index 0, which the check of "Settings"
        // confirms.
        Label[] labels = [.. window.AllBelow<Label>()];
        // The looks are collected into an array now. A query evaluated later would read the labels
        // after the change.
        Look[] before = [.. labels.Select(LookOf)];
        Assert.Equal("Settings", labels[0].Text);

        run.ChangeSystemSettings(language: "ar");
        Assert.Equal(ArabicSupport.Fix("الإعدادات"), labels[0].Text);
        foreach (var (label, look) in labels.Zip(before))
        {
            Assert.True(label.Node.ToWorld.M11 > 0, $"{label} is mirrored");
            Assert.Equal(TextAlign.Right | TextAlign.Middle, label.Align);
            // The old right edge becomes the new left edge. In a window 375 wide with its left
            // edge at 0, a label from 16 to 266 then starts at 375 - 266 = 109 and ends at 359,
            // again 16 from the side.
            Assert.Equal(2 * window.WorldPosition.X - look.Place.Right, PlaceOf(label).Left, 0.01f);
        }
        run.ComparePicture("window-ar");

        run.ChangeSystemSettings(language: "de");
        Assert.Equal("Einstellungen", labels[0].Text);
        run.ChangeSystemSettings(language: "en");
        // This covers every label after two more changes, so nothing left over from Arabic may
        // remain.
        Assert.Equal(before, labels.Select(LookOf));
    }

    [Fact]
    public void Long_texts_get_new_line_breaks_for_every_width()
    {
        using var run = TestRun.Start(BuildWindow, options: new() { Language = "ar" });
        var (label, box) = (run.Find<Label>("Window/Text"), run.Find<Box>("Window/Text"));
        run.Frames(1);
        var narrow = label.Text;
        Assert.Contains('\n', narrow);

        box.SetSize(Axis.Horizontal, 2000);
        run.Frames(1);
        Assert.DoesNotContain('\n', label.Text);

        box.SetSize(Axis.Horizontal, 150);
        run.Frames(1);
        // Going back to 150 must give the very same breaks, so those of the wider box may leave no
        // trace in the text.
        Assert.Equal(narrow, label.Text);
    }

    [Fact]
    public void A_hidden_window_is_mirrored_when_it_is_shown()
    {
        using var run = TestRun.Start(BuildWindow);
        var window = run.Find<Box>("Window");
        window.Active = false;
        run.ChangeSystemSettings(language: "ar");
        Assert.Equal(1, window.Scale.X);
        // Activating the window is enough to mirror it, and the scale is checked before any frame
        // runs.
        window.Active = true;
        Assert.Equal(-1, window.Scale.X);

        window.Active = false;
        run.ChangeSystemSettings(language: "en");
        run.ChangeSystemSettings(language: "ar");
        window.Active = true;
        // The window was already mirrored when it was hidden. After English and Arabic again, it
        // must not flip back to 1.
        Assert.Equal(-1, window.Scale.X);
    }

    [Fact]
    public void A_destroyed_label_no_longer_changes_with_the_language()
    {
        using var run = TestRun.Start(BuildWindow);
        run.Frames(1);
        var title = run.Find<Label>("Window/Title");
        // The node is gone before the language changes, so a field that still listened would put
        // the German title into the label.
        title.Node.Destroy();
        run.ChangeSystemSettings(language: "de");
        Assert.Equal("Settings", title.Text);
    }

    private static Look LookOf(Label label) =>
        new(label.Text, label.Align, label.Node.Scale, label.Box.Pivot, label.Box.Offset, PlaceOf(label));

    /// <summary>
    /// Gives the edges from two opposite corners. In a box that is turned horizontally, these swap
    /// their X values, so the smaller one is taken as left. Y needs no such step, because windows
    /// are mirrored only from side to side.
    /// </summary>
    private static Rect PlaceOf(Label label)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        label.Box.Corners(corners);
        return Rect.Between(
            MathF.Min(corners[0].X, corners[2].X),
            corners[0].Y,
            MathF.Max(corners[0].X, corners[2].X),
            corners[2].Y
        );
    }

    private static void BuildWindow(World world)
    {
        _ = new Appearance(world);
        var canvas = new Box("Canvas", world.Root);
        canvas.Add<Canvas>().ReferenceSize = new(375, 667);
        var window = new Box("Window", canvas);
        window.FillParent();
        window.Add<TransformArabicFixer>();
        var background = window.Add<Image>();
        window.Add<ThemedColorCommon>().Key = nameof(CommonThemeColor.Background);
        // Setting the color key must not switch the image off.
        Assert.True(background.On);

        Text("Title", "settings_title", ProjectFontStyle.LargeTitleBold, top: 40, width: 250);
        Text("Text", "game_screen_checkmate_tooltip", ProjectFontStyle.BodyDefault, top: 100, width: 150);
        Text("Version", "about_app_version", ProjectFontStyle.FootnoteDefault, top: 220, width: 250);
        // The width of 0 does not matter, because the anchors and insets set next replace this
        // placement. They must therefore come after the call.
        var stretched = Text("Stretched", "common_ok", ProjectFontStyle.BodyBold, top: 300, width: 0);
        stretched.Anchors = Anchors.Fill;
        // The distances 16 and 100 differ, so the label would be found in the wrong place if they
        // were not exchanged.
        stretched.Insets = new(16, 300, 100, 300);

        // Returns the box so that the caller can still change its layout.
        Box Text(string name, string key, ProjectFontStyle style, float top, float width)
        {
            var box = new Box(name, window) { Pivot = new(0, 1) };
            box.Place(Edge.Left, 16, width);
            box.Place(Edge.Top, top, 80);
            var label = box.Add<Label>();
            label.Align = TextAlign.Left | TextAlign.Middle;
            label.Color = Color.Parse("#344861");
            var field = box.Add<LocalizedRichTextField>();
            field.ProjectFontStyle = style;
            field.KeyProperty = key;
            return box;
        }
    }
}
