/*
 * Checks where ThemeManager finds a colour, whom it tells about a new theme and what it saves. The
 * constructor initializes a manager with a full theme, a small one and a null entry. Most checks
 * then go through the static members, which answer for that manager, so the run and Init must come
 * first.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class ThemeManagerTests : IDisposable
{
    private static readonly Color _red = new(1, 0, 0);
    private static readonly Color _green = new(0, 1, 0);
    private static readonly Color _blue = new(0, 0, 1);

    private readonly TestRun _run = TestRun.Start(static _ => { });
    private readonly ThemeManager _manager = new();
    private int _changes;

    public ThemeManagerTests()
    {
        // "text" has a different colour in each place of the first theme, red in the common
        // colours, green in the first block and blue in the second, so the result shows where it
        // was found.
        var first = Theme("first", ("text", _red), ("line", _red));
        first.Settings.Add(Block(("text", _green)));
        first.Settings.Add(Block(("text", _blue), ("card", _blue)));
        _manager.Init(
            new PrefsDataProvider(new GeneralJsonProvider()),
            new ThemesCatalog { Themes = [first, Theme("second", ("text", _blue)), null] }
        );
        // The handler is added after Init, so the counter starts with the changes that a test
        // makes.
        ThemeManager.OnThemeChanged += () => _changes++;
    }

    public void Dispose() => _run.Dispose();

    /// <summary>Theme 2 is null in the list, and theme 3 does not exist.</summary>
    [Theory]
    [InlineData(0, "text", "#00FF00")]
    [InlineData(0, "card", "#0000FF")]
    [InlineData(0, "line", "#FF0000")]
    [InlineData(1, "text", "#0000FF")]
    [InlineData(1, "line", "#FF0000")]
    [InlineData(2, "text", "#00FF00")]
    [InlineData(3, "text", null)]
    [InlineData(-1, "text", null)]
    [InlineData(1, "wall", null)]
    [InlineData(1, null, null)]
    public void Packages_come_before_common_colours_and_the_default_theme_fills_gaps(
        int theme,
        string? key,
        string? color
    )
    {
        // In theme 0 "text" is green, because the first block comes before the second and before
        // the common colours. Theme 1 has no "line" and takes the red one of theme 0. The null
        // entry falls back in the same way, but an index outside the list finds nothing, not even
        // in the default theme.
        ThemeManager.ThemeStatic = theme;
        Assert.Equal(color is not null, ThemeManager.GetColorStatic(key, out var found));
        // A failed search returns Color.Clear, not the colour of an earlier one.
        Assert.Equal(color is null ? Color.Clear : Color.Parse(color), found);
    }

    [Fact]
    public void Feature_packages_are_searched_last_and_notified_of_new_themes()
    {
        var feature = new Feature();
        ThemeManager.RegisterThemeProvider(feature);
        // A second registration has no effect, or the feature would be told twice about "second"
        // below.
        ThemeManager.RegisterThemeProvider(feature);
        Assert.True(ThemeManager.GetColorStatic("party", out var party));
        Assert.Equal(_red, party);
        Assert.True(ThemeManager.GetColorStatic("text", out var text));
        Assert.Equal(_green, text);

        ThemeManager.ThemeStatic = 1;
        ThemeManager.ThemeStatic = 1;
        ThemeManager.ThemeStatic = 7;
        Assert.Equal(["second"], feature.Themes);
        // Setting the same index again is no change, while 1 and 7 are. The feature hears of
        // "second" alone, since no theme has index 7.
        Assert.Equal(2, _changes);

        Assert.True(ThemeManager.UnregisterThemeProvider(feature));
        Assert.False(ThemeManager.GetColorStatic("party", out _));
    }

    [Fact]
    public void A_chosen_theme_is_saved_but_a_shown_one_is_not()
    {
        _manager.Theme = 1;
        // Show changes what is displayed but not the saved choice, so the next manager still
        // starts with 1.
        _manager.Show("first");
        Assert.Equal("first", ThemeManager.ThemeName);

        var next = new ThemeManager();
        // The catalog is empty here, so the index can come from nowhere but the saved preferences.
        next.Init(new PrefsDataProvider(new GeneralJsonProvider()), new());
        Assert.Equal(1, next.Theme);
    }

    private static ThemeSettings Theme(string name, params (string, Color)[] colors) =>
        new() { ThemeName = name, CommonColors = Colors(colors) };

    private static ThemeStringKeysSetting Block(params (string, Color)[] colors)
    {
        var block = new ThemeStringKeysSetting();
        // The list is set by the name of its field, so renaming that field in
        // ThemeStringKeysSetting breaks this helper without a compile error.
        Fields.Set(block, "colors", Colors(colors));
        return block;
    }

    private static List<ThemeDataColor> Colors((string Key, Color Value)[] colors) =>
        [.. colors.Select(color => new ThemeDataColor { Key = color.Key, Value = color.Value })];

    /// <summary>
    /// A provider that knows the one colour "party" and records the names of the themes it is told
    /// about.
    /// </summary>
    private sealed class Feature : IThemeProvider
    {
        public List<string> Themes { get; } = [];

        public bool GetColor(string key, ref Color value)
        {
            // An unknown key leaves the value as it was, and false tells the caller that nothing
            // was found.
            if (key != "party")
                return false;
            value = _red;
            return true;
        }

        public bool GetSprite(string key, ref Picture? value) => false;

        public bool GetSpriteExtended(string key, ref Picture? value, ref float multiplier) => false;

        public bool GetState(string key, ref bool value) => false;

        public void ThemeChanged(string themeName) => Themes.Add(themeName);
    }
}
