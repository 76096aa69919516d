/*
 * Builds a page with one label for each text style and checks it in a Latin, a Cyrillic and the
 * Arabic script. The first test compares the labels with the fonts of the current controller. The
 * second compares a page opened in a language with one that was changed to it while open. Each
 * label's box is named after its style, which is how the tests find it.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class ProjectFontStyleTests
{
    /// <summary>The picture of the Arabic page is not compared, because its letters come from a system font.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("ru")]
    [InlineData("ar")]
    public void Every_text_style_has_a_font_in_every_script(string language)
    {
        using var run = TestRun.Start(Build, options: new() { Language = language });
        run.ComparePicture($"text-styles-{language}");
        foreach (var style in Enum.GetValues<ProjectFontStyle>())
        {
            var font = RichFontsControllerBase.Instance!.GetFont(style);
            Assert.NotNull(font);
            // The label must have taken its size from the font of its own style, so a style that
            // falls back to another size is noticed.
            Assert.Equal(font.FontSize, run.Find<Label>($"Page/{style}").Size);
        }
    }

    [Theory]
    [InlineData("en", "ar")]
    [InlineData("ar", "ru")]
    public void A_page_looks_the_same_whether_it_was_opened_in_a_language_or_changed_to_it(
        string before,
        string language
    )
    {
        string opened;
        // This run gives the reference and is closed before the second one starts, so only one
        // world exists at a time.
        using (var run = TestRun.Start(Build, options: new() { Language = language }))
            opened = Places(run);
        using (var run = TestRun.Start(Build, options: new() { Language = before }))
        {
            // Makes sure that the two languages look different at first. Otherwise the last check
            // would also pass if the change did nothing.
            Assert.NotEqual(opened, Places(run));
            run.ChangeSystemSettings(language);
            Assert.Equal(opened, Places(run));
        }

        // Describes each label by its name, position, size and text, one per line, so that pages
        // can be compared as strings. The two frames beforehand let the layout catch up with the
        // texts.
        static string Places(TestRun run)
        {
            run.Frames(2);
            return string.Join(
                '\n',
                run.Find<Box>("Page")
                    .Children.Select(label => $"{label} {label.ToWorld} {((Box)label).Size} {label.Get<Label>()!.Text}")
            );
        }
    }

    private static void Build(World world)
    {
        _ = new Appearance(world);
        var canvas = new Box("Canvas", world.Root);
        canvas.Add<Canvas>().ReferenceSize = new(375, 667);
        canvas.Add<Image>();
        var page = new Box("Page", canvas);
        page.FillParent();
        page.Add<TransformArabicFixer>();
        var stack = page.Add<Stack>();
        stack.Padding = new(12, 8, 12, 8);
        stack.SpreadWidth = true;
        foreach (var style in Enum.GetValues<ProjectFontStyle>())
        {
            var label = new Box($"{style}", page).Add<Label>();
            label.Color = Color.Parse("#344861");
            var field = label.Node.Add<LocalizedRichTextField>();
            field.ProjectFontStyle = style;
            field.KeyProperty = "game_screen_congratulation_checkmate";
        }
    }
}
