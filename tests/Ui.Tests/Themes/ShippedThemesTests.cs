/*
 * Checks the theme files of the game: each theme has a colour for every key, unused colours stand
 * last, and themed images follow the system's setting. Two tests load the themes through a running
 * world. The test for unused colours reads the source tree itself and compares the keys in the
 * theme files with the words found elsewhere.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed partial class ShippedThemesTests
{
    [Fact]
    public void Every_theme_defines_every_colour_and_picture()
    {
        using var run = TestRun.Start(static _ => { });
        var themes = run.World.Assets.Load<ThemesCatalog>("themes/themes").Themes;
        Assert.Equal(["light", "dark"], themes.Select(theme => theme!.ThemeName));
        // The keys come from the enums, so a new member there needs a colour in each theme before
        // this test passes again.
        var keys = Enum.GetNames<CommonThemeColor>()
            .Where(name => name != nameof(CommonThemeColor.None))
            .Concat(Enum.GetNames<UiElementsThemeColorKey>())
            .ToList();
        foreach (var theme in themes)
        {
            Assert.All(keys, key => Assert.True(theme!.GetColor(key, out _), $"{theme.ThemeName} lacks {key}"));
            foreach (var key in (string[])["Background", "Background2", "ui_elements_kivo_popup_back"])
                Assert.True(theme!.GetSprite(key, out var sprite) && sprite is not null);
            // The first theme is the model: the others must have the same blocks in the same
            // order.
            Assert.Equal(
                themes[0]!.Settings.Select(block => block.SettingName),
                theme!.Settings.Select(block => block.SettingName)
            );
        }
    }

    /// <summary>
    /// Theme files list unused colours last, below a comment, so that readers know which colours are visible in the
    /// game.
    /// </summary>
    [Fact]
    public void Unused_colours_are_listed_last_below_a_comment()
    {
        // The search climbs from the folder of the test binaries to the one with the solution
        // file, so this test needs to run inside a source checkout.
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "KivoChess.slnx")))
            root = root.Parent!;
        // Any word in the code or in other assets counts as a use of the key with that name, even
        // in a comment. ThemeKeys.cs, the Spares folder and the themes are left out, so a key that
        // occurs just there is unused.
        var named = Sources("src", "*.cs")
            .Where(path =>
                Path.GetFileName(path) != "ThemeKeys.cs"
                && !path.StartsWith(In("src", "Spares"), StringComparison.Ordinal)
            )
            .Concat(
                Sources("assets", "*.xml")
                    .Where(path => !path.StartsWith(In("assets", "themes"), StringComparison.Ordinal))
            )
            .SelectMany(path => Word().Matches(File.ReadAllText(path)).Select(word => word.Value))
            .ToHashSet();
        // An item is wrong if both sides are equal: a used key below a comment (true, true) or an
        // unused one without a comment above it (false, false). Just comments among the item's
        // siblings count.
        var misplaced =
            from path in Sources("assets/themes", "*.xml")
            from item in XDocument.Load(path).Descendants("Item")
            let key = (string)item.Attribute("key")!
            where named.Contains(key) == item.NodesBeforeSelf().OfType<XComment>().Any()
            select $"{Path.GetRelativePath(root.FullName, path)}: {key}";
        Assert.Empty(misplaced);

        // The separator at the end keeps a folder whose name merely begins the same, such as
        // "themes2", from matching.
        string In(string folder, string below) =>
            Path.Combine(root.FullName, folder, below) + Path.DirectorySeparatorChar;
        // The obj folders are skipped because they hold build output rather than sources.
        IEnumerable<string> Sources(string folder, string files) =>
            Directory
                .EnumerateFiles(Path.Combine(root.FullName, folder), files, SearchOption.AllDirectories)
                .Where(path =>
                    !path.Contains(
                        $"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}",
                        StringComparison.Ordinal
                    )
                );
    }

    /// <summary>
    /// Digits and underscores belong to a word, so "Background2" is not a use of "Background".
    /// </summary>
    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    [Fact]
    public void Colours_follow_the_system_while_the_game_runs()
    {
        using var run = TestRun.Start(static world =>
        {
            _ = new Appearance(world);
            var node = new Box("Card", world.Root);
            node.Add<Image>().Color = Color.White.WithAlpha(0.5f);
            var themed = node.Add<ThemedColorCommon>();
            themed.Key = nameof(CommonThemeColor.Background2);
            // The theme then supplies red, green and blue, while the image keeps its own alpha of
            // 0.5.
            themed.UseAlpha = false;
        });
        var card = run.Find<Image>("Card");
        run.Frames(1);
        run.ChangeSystemSettings(dark: true);
        Assert.Equal(Color.Parse("#202B3B").WithAlpha(0.5f), card.Color);

        // An inactive card misses the change of theme and must catch up as soon as it is active
        // again, without waiting for a frame.
        card.Node.Active = false;
        run.ChangeSystemSettings(dark: false);
        card.Node.Active = true;
        Assert.Equal(Color.Parse("#FFFFFF").WithAlpha(0.5f), card.Color);

        run.ChangeSystemSettings(dark: true);
        run.Restart(); // the next start uses the system's theme again
        Assert.Equal("light", ThemeManager.ThemeName);
    }
}
