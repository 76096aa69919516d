using System.Text;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Ui.Tests;

public sealed class LocalizationControllerTests
{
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

    /// <summary>
    /// Files are named by their language as code-Script-COUNTRY, in the order in which they are searched.
    /// </summary>
    [Theory]
    [InlineData("pt-PT", "pt-BR pt", "pt")]
    [InlineData("pt-BR", "pt-BR pt", "pt-BR")]
    [InlineData("pt-BR", "pt pt-PT", "pt")]
    [InlineData("pt-AO", "pt-BR pt-PT", "pt-PT")]
    [InlineData("zh-Hant-TW", "zh-Hans zh-Hant", "zh-Hant")]
    [InlineData("zh-Hant-TW", "zh-TW zh-Hant zh", "zh-Hant")]
    [InlineData("zh-Hant-TW", "zh-Hant-TW zh-Hant", "zh-Hant-TW")]
    [InlineData("en-US", "de fr", null)]
    public void The_best_file_for_a_device_language_is_chosen(string device, string files, string? expected)
    {
        var set = files.Split(' ').Select(File).ToList();
        Assert.Equal(expected, LocalizationFileSelector.SelectPreferredFile(Language(device), set)?.LanguageCode);

        static ILocalizationFile File(string name) =>
            new LocalizationTextFile { LanguageCodeFull = name, Languages = [Language(name).ToLowerCase()] };
    }

    [Fact]
    public void Of_two_files_for_the_same_language_the_last_one_is_chosen()
    {
        ILocalizationFile first = new LocalizationTextFile { Languages = [Language("en")] };
        ILocalizationFile last = new LocalizationTextFile { Languages = [Language("en")] };
        Assert.Same(last, LocalizationFileSelector.SelectPreferredFile(Language("en-US"), [first, last]));
    }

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
        Assert.Equal("fr", texts.GetActualCode());

        texts.SetActualLocalization("de");
        Assert.Equal("en", texts.GetActualCode()); // the default replaces a damaged language, like an unknown one
        run.Frames(1);
    }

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
        Assert.Equal("1,000", localization.NumberFormatter.FormatNumber(1000, "N0"));
        run.Frames(1);
    }

    private static LocalizationLanguage Language(string tag) => new(Core.Language.Parse(tag));

    private static string Table(string door) => $$"""{"LocalizationList":[{"Key":"door","Value":"{{door}}"}]}""";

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
