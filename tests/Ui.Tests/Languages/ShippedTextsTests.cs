/*
 * Checks the texts and styles that come with the game, and how numbers and dates are written with
 * them. The first two tests take the languages from the loaded text files, so a new language is
 * included without a change here. English is the reference for keys and placeholders. The
 * punctuation test reads the files from disk as plain text, and the last two ask a running
 * Appearance for finished texts.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed partial class ShippedTextsTests
{
    /// <summary>Repeated keys need no test, because such a table cannot be loaded.</summary>
    [Fact]
    public void Every_language_has_every_text_with_the_same_placeholders()
    {
        using var run = TestRun.Start(static _ => { });
        // Tables by language code. Two files with the same code would make ToDictionary throw.
        var tables = run
            .World.Assets.Load<LocalizationRichFiles>("texts/languages")
            .FilesList.ToDictionary(file => file.LanguageCode, file => file.CreateData()!.LocalizationDictionary);
        var english = tables["en"];
        // With too few files loaded, the loop below would have little to compare and could pass
        // for no good reason.
        Assert.True(tables.Count >= 7);
        foreach (var (language, table) in tables)
        {
            // Keys are compared in both directions. Each difference becomes a sentence, so a
            // failed test names the key and the language.
            Assert.Empty(english.Keys.Except(table.Keys).Select(key => $"'{key}' is missing in '{language}'"));
            Assert.Empty(table.Keys.Except(english.Keys).Select(key => $"'{key}' is missing in 'en'"));
            foreach (var (key, text) in table)
            {
                Assert.True(
                    text.Length > 0 && text == text.Trim(),
                    $"{language}: '{key}' is empty or has spaces around it"
                );
                Assert.True(
                    Placeholders(text).SequenceEqual(Placeholders(english[key])),
                    $"{language}: '{key}' has other placeholders than in English"
                );
            }
        }

        // The numbers are sorted, because word order differs between languages: "{1} of {0}"
        // matches "{0}: {1}". Repeated ones count, so "{0} {0}" does not match "{0}".
        static IEnumerable<string> Placeholders(string text) =>
            PlaceholderRegex().Matches(text).Select(match => match.Groups[1].Value).Order();
    }

    /// <summary>
    /// Without text styles, all texts of a language would look alike. Without the other two, parts of the game would be
    /// in English.
    /// </summary>
    [Fact]
    public void Every_language_has_text_styles_award_titles_and_device_texts()
    {
        using var run = TestRun.Start(static _ => { });
        var assets = run.World.Assets;
        // Sorted like the lists it is compared with, because the comparison also depends on the
        // order.
        string[] languages =
        [
            .. assets
                .Load<LocalizationRichFiles>("texts/languages")
                .FilesList.Select(file => file.LanguageCode)
                .Order(),
        ];

        // Repeated languages are kept, so one that stands in two font groups fails as well as one
        // that is missing.
        Assert.Equal(
            languages,
            assets
                .Load<RichFontsControllerSettings>("fonts/styles/styles")
                .Fonts.SelectMany(group => group.Languages)
                .Order()
        );
        Assert.Equal(languages, Names(Read("data/device/texts.json")));
        Assert.All(Read("data/award-titles.json").EnumerateObject(), title =>
            Assert.Equal(languages, Names(title.Value))
        );

        // The element reads from its document, which therefore must not be disposed here.
        JsonElement Read(string file) => JsonDocument.Parse(assets.Load<byte[]>(file)).RootElement;
        static IEnumerable<string> Names(JsonElement table) =>
            table.EnumerateObject().Select(text => text.Name).Order();
    }

    /// <summary>
    /// French has a space before these marks. It must be a non-breaking space, otherwise the line can break there.
    /// </summary>
    [Fact]
    public void No_punctuation_mark_moves_to_the_next_line_alone()
    {
        var assets = Path.Combine(AppContext.BaseDirectory, "assets");
        // The device texts lie in another folder and are added to the list. An ordinary space
        // before one of the marks, or after an opening «, fails the whole file.
        foreach (
            var table in Directory
                .GetFiles(Path.Combine(assets, "texts"), "*.json")
                .Append(Path.Combine(assets, "data", "device", "texts.json"))
        )
            Assert.DoesNotMatch(" [?!:;»]|« ", File.ReadAllText(table));
    }

    [Theory]
    [InlineData("en", "12,500.5")]
    [InlineData("de", "12.500,5")]
    [InlineData("fr", "12\u00A0500,5")]
    public void Numbers_are_written_as_in_the_language(string language, string number)
    {
        using var run = TestRun.Start(static _ => { }, options: new() { Language = language });
        // "N1" asks for one decimal place, so both the group and the decimal separator appear in
        // the result.
        Assert.Equal(number, new Appearance(run.World).Localization.NumberFormatter.FormatNumber(12500.5, "N1"));
    }

    /// <summary>
    /// Day 21 shows that French changes only the first day and not every number that ends in 1.
    /// </summary>
    [Theory]
    [InlineData("en", 1, "1 April")]
    [InlineData("fr", 1, "1er avril")]
    [InlineData("fr", 21, "21 avril")]
    [InlineData("pt", 1, "1º de abril")]
    public void The_first_of_a_month_is_written_as_in_the_language(string language, int day, string date)
    {
        using var run = TestRun.Start(static _ => { }, options: new() { Language = language });
        Assert.Equal(date, new Appearance(run.World).Localization.GetFilled("month_04_day", new DayOfMonth(day)));
    }

    /// <summary>
    /// The group holds just the number, so "{0:N1}" counts as 0 and a translation may use another
    /// format. Placeholders with names, such as {name}, are not matched.
    /// </summary>
    [GeneratedRegex(@"\{(\d+)(?::[^}]+)?\}")]
    private static partial Regex PlaceholderRegex();
}
