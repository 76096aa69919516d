/*
 * Opens the packs in the "packs" folder beside the test program and reads them with the game's own
 * loaders, so that a broken template, reference, text or level fails here. The theories take one
 * zip file per case and open it through the assets of a fresh TestRun. The level packs are walked
 * by number and read with KPKPackageParser instead.
 */
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Checks the packs that the game downloads. Mistakes in their files are reported with file and line.
/// </summary>
public sealed class ShippedPacksTests
{
    private static string Folder => Path.Combine(AppContext.BaseDirectory, "packs");

    [Theory]
    [InlineData("event-road", true)]
    [InlineData("event-coast", true)]
    [InlineData("event-road-banner", false)]
    [InlineData("event-coast-banner", false)]
    public void Every_template_loads_and_every_reference_is_valid(string name, bool hasScreens)
    {
        using var run = TestRun.Start(static _ => { });
        var pack = run.World.Assets.Open(Path.Combine(Folder, name + ".zip"));
        foreach (var head in pack.Heads)
        {
            // Trees are loaded as nodes, other entries as the type that their head names. The
            // result is not asserted here, so a bad entry fails the test through an exception from
            // Load.
            var asset = pack.Load(head.IsTree ? typeof(Node) : head.For!, head.Name);
            // For an asset that is not bundle data the cast gives null, and the loop runs over an
            // empty list.
            foreach (var award in (asset as LiveOpsBundleData)?.GetCustomAwards() ?? [])
                Assert.True(award.Sprite.Value.Alive);
        }
        foreach (var theme in (string[])["light", "dark"])
        {
            var path = hasScreens
                ? pack.First<LiveOpsBundleData>()!.GetThemeSettingsPath(theme)
                : pack.First<LiveOpsBannerData>()!.GetThemeSettingsPath(theme);
            // Comparing the name as well as loading the file catches a pack in which the light and
            // dark paths are swapped.
            Assert.Equal(theme, pack.Load<ThemeStringKeysSetting>(path!).SettingName);
        }
        if (!hasScreens)
        {
            Assert.NotNull(pack.Load<LiveOpsBannerVcBase>(pack.First<LiveOpsBannerData>()!.GetBannerPath()));
            // A banner pack is done here. The checks below read bundle data, which these cases do
            // not look for.
            return;
        }
        var windows = pack.First<LiveOpsBundleData>()!.UiScreenSettings;
        foreach (var isTablet in (bool[])[false, true])
            Assert.All(windows.GetAllVc(isTablet), window => Assert.NotNull(window.Node));
        Assert.NotNull(windows.GetViewController(typeof(EventFinishedPopUpVc), isTablet: false));
        var finish = pack.First<LiveOpsFinishPopupItemsScriptable>()!;
        foreach (var element in (LiveOpsFinishElementSetup[])[finish.EventIcon, finish.Medals])
            Assert.NotNull(element.Template.Value);
    }

    [Theory]
    [InlineData("event-road-texts")]
    [InlineData("event-coast-texts")]
    public void Every_text_that_the_code_uses_exists_in_every_language(string name)
    {
        using var run = TestRun.Start(static _ => { });
        var texts = run.World.Assets.Open(Path.Combine(Folder, name + ".zip")).First<LocalizationTextFiles>()!;
        // The loop below only sees files that are listed, so a language that is left out would go
        // unnoticed without this count.
        Assert.Equal(7, texts.FilesList.Count);
        // Takes the names of the enum and removes the keys that have a text. Whatever remains is
        // missing in this language. A key with an empty text is filtered out first and so counts
        // as missing, while additional keys in the file are ignored.
        foreach (var file in texts.FilesList)
            Assert.Empty(
                Enum.GetNames<LiveOpsLKeys>()
                    .Except(
                        file.CreateData()!
                            .LocalizationDictionary.Where(text => text.Value.Length > 0)
                            .Select(text => text.Key)
                    )
            );
    }

    [Fact]
    public void Every_level_can_be_played()
    {
        using var run = TestRun.Start(static _ => { });
        for (var set = 1; set <= 12; set++)
        {
            using var pack = new KPKPackageParser();
            Assert.True(pack.Initialize(Path.Combine(Folder, $"event-levels-{set}.kpk")));
            // Levels are stored under their plain number, "1" to "36", so the twelve packs give 12
            // * 36 = 432 levels.
            for (var level = 1; level <= 36; level++)
                Assert.NotNull(
                    DownloadedLevel.Read(System.Text.Encoding.UTF8.GetString(pack.ResourceBytes($"{level}")!))
                );
        }
    }
}
