/*
 * Checks which language file is picked for a device language. Each case turns the space-separated
 * names into in-memory files, kept in search order, passes them to SelectPreferredFile and
 * compares the LanguageCode of the result. An expected null means that no file fits.
 */
namespace KivoChess.Ui.Tests;

public sealed class LocalizationFileSelectorTests
{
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

        // The file's language is put in lower case while the device's is passed as parsed, so a
        // match may not depend on equal case.
        static ILocalizationFile File(string name) =>
            new LocalizationTextFile { LanguageCodeFull = name, Languages = [Language(name).ToLowerCase()] };
    }

    [Fact]
    public void Of_two_files_for_the_same_language_the_last_one_is_chosen()
    {
        ILocalizationFile first = new LocalizationTextFile { Languages = [Language("en")] };
        ILocalizationFile last = new LocalizationTextFile { Languages = [Language("en")] };
        // Both files fit "en-US" equally well through "en" and have equal contents, so the check
        // compares references.
        Assert.Same(last, LocalizationFileSelector.SelectPreferredFile(Language("en-US"), [first, last]));
    }

    private static LocalizationLanguage Language(string tag) => new(Core.Language.Parse(tag));
}
