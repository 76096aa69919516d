/*
 * Starts the user interface with an asset folder that lacks its files, and checks that one error
 * per file is reported and that localized and themed components survive a change of language and
 * theme.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class MissingAssetsTests
{
    [Fact]
    public void Without_languages_fonts_and_themes_windows_still_open()
    {
        using var run = TestRun.Start(static world =>
        {
            _ = new Appearance(world, folder: "lost/");
            var title = new Box("Title", world.Root);
            // Black is set before the themed component is added, to show that a colour that cannot
            // be found leaves the label's own one in place.
            title.Add<Label>().Color = Color.Black;
            title.Add<LocalizedRichTextField>().KeyProperty = "settings_title";
            title.Add<ThemedColorCommon>().Key = nameof(CommonThemeColor.Label);
        });
        foreach (var file in (string[])["texts/languages", "texts/numbers", "fonts/styles/styles", "themes/themes"])
            run.ExpectError($"lost/{file}");
        run.ChangeSystemSettings("de", dark: true);
        var label = run.Find<Label>("Title");
        Assert.Equal(("", Color.Black), (label.Text, label.Color));
    }
}
