/*
 * Checks when the text files of a language are read. Two fake files count their reads, and the
 * test switches the provider between German and English and compares the counters. Initialize
 * selects the first language and comes before any lookup.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class SimpleLocalizationFilesTests
{
    private sealed class Texts(string door) : ITextFileProvider
    {
        /// <summary>
        /// Counts reads, so that a test can tell a new request from texts that were kept.
        /// </summary>
        public int Asked { get; private set; }

        public string GetTextFileString()
        {
            Asked++;
            // With two dollar signs only double braces are placeholders, so single braces stay
            // part of the JSON.
            return $$"""{{"\uFEFF"}}{"LocalizationList":[{"Key":"door","Value":"{{door}}"}]}"""; // some editors add a byte order mark
        }
    }

    [Fact]
    public void Texts_are_requested_when_their_language_is_selected_and_released_afterwards()
    {
        using var run = TestRun.Start(static _ => { });
        Texts english = new("open");
        Texts german = new("öffnen");
        var texts = new AdditionalLocalizationTextFileProvider(
            "",
            "",
            new SimpleLocalizationFiles(false, false, [File("en", english), File("de", german)]),
            0
        );
        texts.Initialize("de");
        Assert.True(texts.TryGetValue("door", out var door));
        Assert.Equal(("öffnen", 0, 1), (door, english.Asked, german.Asked));
        // German is read a second time on the way back, which shows that its texts were dropped
        // when English was selected.
        texts.SetLanguageCode("en");
        texts.SetLanguageCode("de");
        Assert.Equal((1, 2), (english.Asked, german.Asked));
    }

    private static SimpleLocalizationTextFile File(string code, Texts texts) =>
        new(new LocalizationTextRichFile { LanguageCode = code, Languages = [new() { Code = code }] }, texts);
}
