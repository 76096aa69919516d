/*
 * Checks which language the game starts with, given the list of languages that the device prefers.
 * The list is set while the run starts, before an Appearance is created and its listener is asked
 * for the chosen code.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class LocalizationControllerTests
{
    /// <summary>
    /// Entries are tried in order, and region, script and case do not count. In "zh-Hans-CN ru-RU"
    /// the first is not available, so Russian is chosen. If none fits, as with "ja-JP ko-KR", it is
    /// English.
    /// </summary>
    [Theory]
    [InlineData("en-US", "en")]
    [InlineData("en-GB de-DE", "en")]
    [InlineData("de-CH fr-CH it-CH", "de")]
    [InlineData("pt-PT", "pt")]
    [InlineData("pt-BR en-US", "pt")]
    [InlineData("es-419", "es")]
    [InlineData("ar-EG", "ar")]
    [InlineData("zh-Hans-CN ru-RU", "ru")]
    [InlineData("uk-UA ru-UA en-US", "ru")]
    [InlineData("ja-JP ko-KR", "en")]
    [InlineData("sr-Latn-RS", "en")]
    [InlineData("FR", "fr")]
    public void The_first_device_language_that_the_game_has_is_chosen(string device, string chosen)
    {
        using var run = TestRun.Start(world => DeviceLanguages.Set(world, device));
        // Without a font, Arabic would be passed over and this case would fail.
        if (chosen == "ar")
            TestRun.SkipWithoutArabicFont();
        Assert.Equal(chosen, new Appearance(run.World).Listener.GetLanguageCode());
    }

    [Fact]
    public void A_language_without_a_font_is_skipped_and_logged()
    {
        List<string> log = [];
        using var run = TestRun.Start(
            world =>
            {
                DeviceLanguages.Set(world, "ar-EG fr-FR");
                world.Log.Written += line => log.Add(line.Text);
            },
            options: new() { FontFolders = [] }
        );
        Assert.Equal("fr", new Appearance(run.World).Listener.GetLanguageCode());
        Assert.Single(log, static line =>
            line.StartsWith("No font of this system can show Arabic", StringComparison.Ordinal)
        );
    }
}
