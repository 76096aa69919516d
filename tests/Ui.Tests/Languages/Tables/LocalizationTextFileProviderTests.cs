/*
 * Checks how LocalizationTextFileProvider picks the active language from the device's languages or
 * a requested code, and what is left when tables are damaged. Provider builds it on in-memory
 * UTF-8 tables. The device languages are set while the run starts, and the errors to expect are
 * announced, before Initialize makes the first choice.
 */
using System.Text;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Ui.Tests;

public sealed class LocalizationTextFileProviderTests
{
    /// <summary>
    /// The damage is, in turn, a repeated key, a null key, JSON that is cut off, a missing
    /// LocalizationList and an empty file.
    /// </summary>
    [Theory]
    [InlineData("""{"LocalizationList":[{"Key":"a","Value":"1"},{"Key":"a","Value":"2"}]}""")]
    [InlineData("""{"LocalizationList":[{"Key":null,"Value":"1"}]}""")]
    [InlineData("""{"LocalizationList":[{"Key":"a","Val""")]
    [InlineData("""{"Texts":[]}""")]
    [InlineData("")]
    public void The_next_language_is_used_instead_of_a_damaged_table(string damaged)
    {
        using var run = TestRun.Start(world => DeviceLanguages.Set(world, "de-DE fr-FR"));
        run.ExpectError("the texts of 'de'");
        var texts = Provider(("de", damaged), ("fr", Table("ouvrir")), ("en", Table("open")));
        texts.Initialize();
        // The device prefers "de" and then "fr", so "fr" is taken before the default "en" gets its
        // turn.
        Assert.Equal("fr", texts.GetActualCode());

        texts.SetActualLocalization("de");
        Assert.Equal("en", texts.GetActualCode()); // the default replaces a damaged language, like an unknown one
        run.Frames(1);
    }

    /// <summary>
    /// Case and separators do not count, so "PT_br" reaches "ptbr". "de_DE" has no file of its own
    /// and falls back to "de", "fr" has none at all and gives the default "en", while an empty code
    /// ends at the device's "de".
    /// </summary>
    [Theory]
    [InlineData("pt-BR", "ptbr")]
    [InlineData("PT_br", "ptbr")]
    [InlineData("de_DE", "de")]
    [InlineData("de", "de")]
    [InlineData("fr", "en")]
    [InlineData("", "de")]
    public void A_language_code_in_any_form_finds_its_file_or_the_default_one(string asked, string active)
    {
        using var run = TestRun.Start(world => DeviceLanguages.Set(world, "de"));
        // With a byte order mark.
        var texts = Provider(("en", Table("open")), ("ptbr", "\uFEFF" + Table("abrir")), ("de", Table("öffnen")));
        texts.Initialize();
        texts.SetActualLocalization(asked);
        Assert.Equal(active, texts.GetActualCode());
    }

    [Fact]
    public void Without_any_usable_table_all_texts_are_empty()
    {
        using var run = TestRun.Start(static _ => { });
        run.ExpectError("the texts of 'en'");
        var localization = new LocalizationController(Provider(("en", "no table")));
        localization.Provider.Initialize();
        localization.Initialize();
        Assert.Equal("", localization.GetValueByKey("door"));
        // Numbers are still formatted, with grouped thousands, when there are no texts.
        Assert.Equal("1,000", localization.NumberFormatter.FormatNumber(1000, "N0"));
        run.Frames(1);
    }

    private static string Table(string door) => $$"""{"LocalizationList":[{"Key":"door","Value":"{{door}}"}]}""";

    /// <summary>
    /// The code "en" marks the default file, so a test that expects a fallback must pass a table
    /// for it.
    /// </summary>
    private static LocalizationTextFileProvider Provider(params (string Code, string Table)[] files)
    {
        var utils = new KivoUtils();
        utils.Initialize();
        var set = new LocalizationTextFiles();
        foreach (var (code, table) in files)
            set.FilesList.Add(
                new(Encoding.UTF8.GetBytes(table))
                {
                    LanguageCodeFull = code,
                    Languages = [new() { Code = code }],
                    IsDefault = code == "en",
                }
            );
        return new(new LanguageDetector(utils), set, cultures: null);
    }
}
