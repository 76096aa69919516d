/*
 * Draws a page with one label for each text style in English, Russian and Arabic, and hands the
 * picture over under a name that contains the language.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class TextStyles
{
    [Theory]
    [InlineData("en")]
    [InlineData("ru")]
    [InlineData("ar")]
    public void A_page_shows_every_text_style(string language)
    {
        using var run = TestRun.Start(Build, options: new() { Language = language });
        run.Picture($"text-styles-{language}");

        static void Build(World world)
        {
            // Must exist before the page is set up, since its listener tells whether the language
            // is Arabic.
            var appearance = new Appearance(world);
            var canvas = new Box("Canvas", world.Root);
            canvas.Add<Canvas>().Units = new(375, 667);
            canvas.Add<Image>();
            var page = new Box("Page", canvas);
            page.Fill();
            // A negative width mirrors the whole page for Arabic, while other languages keep the
            // scale of 1.
            page.Scale = new(appearance.Listener.IsArabic() ? -1 : 1, 1);
            var stack = page.Add<Stack>();
            (stack.Padding, stack.SpreadWidth) = (new(12, 8, 12, 8), true);
            foreach (var style in Enum.GetValues<ProjectFontStyle>())
            {
                var label = new Box($"{style}", page).Add<Label>();
                label.Color = Color.Parse("#344861");
                var field = label.Node.Add<LocalizedRichTextField>();
                field.ProjectFontStyle = style;
                // All labels show the same text, so they differ only by their style.
                field.KeyProperty = "game_screen_congratulation_checkmate";
            }
        }
    }
}
