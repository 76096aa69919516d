/*
 * Checks how settings become texts in the shared text store and how they come back. Simple values
 * are stored as plain text, and objects and lists go through the JSON provider passed to the
 * constructor. Tests look at the stored text directly as well as through the provider, because
 * both sides must stay compatible with settings saved earlier.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace KivoChess.Core.Tests.Settings;

public sealed class PrefsDataProviderTests : WorldTest
{
    private readonly PrefsDataProvider _settings = new(new GeneralJsonProvider());
    private readonly CultureInfo _culture = CultureInfo.CurrentCulture;

    public override void Dispose()
    {
        // The culture outlives the test object, so it is put back before the next test can see the
        // German one.
        CultureInfo.CurrentCulture = _culture;
        base.Dispose();
    }

    [Fact]
    public void Each_value_is_saved_as_a_text_that_does_not_depend_on_the_language()
    {
        // German writes a decimal comma, so a conversion that used the current culture would give
        // "0,5" instead of "0.5".
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        Check(true, "True");
        Check(-42, "-42");
        Check(0.5, "0.5");
        Check(0.1f, "0.1");
        Check(long.MaxValue, "9223372036854775807");
        Check('x', "x");
        Check("Grüße, \"Welt\"", "Grüße, \"Welt\"");
        // An enum is saved as its number, so reordering Piece would change what saved texts mean.
        Check(Piece.Rook, "2");
        Check(1.5m, "1.5");
        Check(new List<int> { 1, 2 }, "[1,2]");

        void Check<T>(T value, string text)
        {
            _settings.SetValue("key", value);
            Assert.Equal(text, World.TextStore.Get("key"));
            Assert.Equal(value, _settings.GetValue("key", default(T)));
        }
    }

    [Fact]
    public void A_missing_value_returns_the_default_and_one_of_another_type_throws()
    {
        Assert.Equal(7, _settings.GetValue("key", 7));
        // A saved null leaves the key in place, yet reading it returns the default of the caller.
        _settings.SetValue<string?>("key", null);
        Assert.True(_settings.HasKey<string>("key"));
        Assert.Equal("x", _settings.GetValue("key", "x"));

        _settings.SetValue("key", "abc");
        // The same text fails in two ways: a number is parsed directly, an object by the JSON
        // reader.
        Assert.Throws<FormatException>(() => _settings.GetValue("key", 7));
        Assert.Throws<JsonReaderException>(() => _settings.GetValue("key", new Options()));
        Assert.Equal("abc", _settings.GetValue("key", ""));
        // The type argument does not limit the deletion: the key holds a string and is removed all
        // the same.
        _settings.Delete<int>("key");
        Assert.False(_settings.HasKey<string>("key"));
    }

    [Fact]
    public void All_providers_share_one_store_that_is_kept_between_runs()
    {
        var other = new PrefsDataProvider(new EngineJsonProvider());
        other.SetValue("options", new Options { Sound = false });
        _settings.ForceSave();
        Restart();
        Assert.False(_settings.GetValue("options", new Options()).Sound);
        _settings.DeleteAll();
        Assert.False(other.HasKey<Options>("options"));
        Assert.Throws<ArgumentNullException>("jsonProvider", () => new PrefsDataProvider(null!));
    }

    private enum Piece
    {
        Pawn,
        Knight,
        Rook,
    }

    private sealed class Options
    {
        /// <summary>
        /// Starts as true, so false can come only from the stored text.
        /// </summary>
        public bool Sound = true;
    }
}
