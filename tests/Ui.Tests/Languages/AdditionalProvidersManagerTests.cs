/*
 * Checks how LocalizationController chooses between the game's own texts and the texts that
 * features add. Feature builds a provider in memory, and the tests add it to _texts, look up keys
 * and remove it again. The test framework creates a new object for each test, so each one starts
 * with a new run and without the providers of another test. A key that is found nowhere gives an
 * empty text.
 */
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

/// <summary>Feature packages contain their own texts.</summary>
public sealed class AdditionalProvidersManagerTests : IDisposable
{
    /// <summary>
    /// A key that the game itself has, with the English text "OK". It shows which source wins when
    /// a feature has the same key.
    /// </summary>
    private const string Known = "common_ok";

    private readonly TestRun _run = TestRun.Start(static _ => { });
    private readonly LocalizationController _texts;

    /// <summary>
    /// Field initializers run first, so _run is ready when its world is used here.
    /// </summary>
    public AdditionalProvidersManagerTests() => _texts = new Appearance(_run.World).Localization;

    public void Dispose() => _run.Dispose();

    private enum Key
    {
        /// <summary>
        /// The name of the member is the key, so it must be spelled exactly like "cup" in the
        /// providers.
        /// </summary>
        cup,
    }

    [Fact]
    public void The_games_own_texts_come_first_unless_a_feature_is_named()
    {
        Assert.True(_texts.TryAddAdditionalProvider(Feature("awards", "main", 0, ("cup", "low"), (Known, "mine"))));
        // Both features have "cup". Without a named feature, priority 5 wins over priority 0.
        Assert.True(_texts.TryAddAdditionalProvider(Feature("daily", "main", 5, ("cup", "high"))));

        Assert.Equal("OK", _texts.GetValueByKey(Known));
        // A named feature is asked first. "awards" has its own text for the key, while "daily" has
        // none and gives the game's text or, without the fallback, an empty one.
        Assert.Equal("mine", _texts.GetValueByKey(Known, "awards", useMainAsFallback: true));
        Assert.Equal("OK", _texts.GetValueByKey(Known, "daily", useMainAsFallback: true));
        Assert.Equal("", _texts.GetValueByKey(Known, "daily", useMainAsFallback: false));

        Assert.Equal("high", _texts.GetValueByKey(Key.cup));
        Assert.Equal("low", _texts.GetValueByKey(Key.cup, "awards", useMainAsFallback: true));
        Assert.Equal("", _texts.GetValueByKey("cup", useAdditionalAsFallback: false));
        // No feature "tournaments" was added. The fallback leads only to the game's own texts, not
        // to "cup" of the other features.
        Assert.Equal("", _texts.GetValueByKey("cup", "tournaments", useMainAsFallback: true));
    }

    [Fact]
    public void A_feature_has_one_provider_of_each_name_and_can_remove_it()
    {
        Assert.True(_texts.TryAddAdditionalProvider(Feature("daily", "main", 0, ("cup", "first"))));
        // Type and name together identify a provider, so this one is refused in spite of its
        // higher priority, and "first" stays in place.
        Assert.False(_texts.TryAddAdditionalProvider(Feature("daily", "main", 9, ("cup", "second"))));
        Assert.True(_texts.TryAddAdditionalProvider(Feature("awards", "main", 1, ("cup", "third"))));
        // A provider without files is refused too, although its type is new.
        Assert.False(
            _texts.TryAddAdditionalProvider(
                new AdditionalLocalizationTextFileProvider("empty", "main", new LocalizationTextFiles(), 0)
            )
        );
        Assert.Equal("third", _texts.GetValueByKey("cup"));

        // The type alone is enough to remove a provider, but if a name is given, it must match as
        // well.
        Assert.True(_texts.TryRemoveProvider("awards"));
        Assert.False(_texts.TryRemoveProvider("awards"));
        Assert.False(_texts.TryRemoveProvider("daily", "other"));
        Assert.Equal("first", _texts.GetValueByKey("cup"));

        Assert.True(_texts.TryRemoveProvider("daily", "main"));
        Assert.False(_texts.HasProvider("daily", "main"));
        Assert.Equal("", _texts.GetValueByKey("cup"));
    }

    [Fact]
    public void The_texts_of_a_feature_follow_the_language_or_keep_their_default_one()
    {
        _texts.TryAddAdditionalProvider(Feature("daily", "main", 0, ("cup", "Cup")));
        _texts.SetLanguage("de");
        Assert.Equal("Cup auf Deutsch", _texts.GetValueByKey("cup"));
        // There is no French file, so the file marked as default supplies the text.
        _texts.SetLanguage("fr");
        Assert.Equal("Cup", _texts.GetValueByKey("cup"));
    }

    /// <summary>Creates a provider with English texts, and with German texts that end in "auf Deutsch".</summary>
    private static AdditionalLocalizationTextFileProvider Feature(
        string type,
        string name,
        int priority,
        params (string Key, string Text)[] texts
    )
    {
        var provider = new AdditionalLocalizationTextFileProvider(
            type,
            name,
            new LocalizationTextFiles { FilesList = [File("en", ""), File("de", " auf Deutsch")] },
            priority
        );
        // Without a call of SetLanguage, the provider therefore gives its English texts.
        provider.Initialize("en");
        return provider;

        LocalizationTextFile File(string code, string ending)
        {
            // The pair "cup" and "Cup" becomes {"Key":"cup","Value":"Cup auf Deutsch"} in the
            // German file. Texts are inserted as they are, so they must not contain quotes or
            // backslashes.
            var items = texts.Select(text => $$"""{"Key":"{{text.Key}}","Value":"{{text.Text}}{{ending}}"}""");
            return new(Encoding.UTF8.GetBytes($$"""{"LocalizationList":[{{string.Join(',', items)}}]}"""))
            {
                LanguageCodeFull = code,
                IsDefault = code == "en",
            };
        }
    }
}
