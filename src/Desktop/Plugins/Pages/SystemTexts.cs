using System.Globalization;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>What the device says, in the first of the player's languages that it knows. It needs no part of the game for that.</summary>
internal sealed class SystemTexts
{
    private const string File = "data/device/texts.json";
    private const string Fallback = "en", Arabic = "ar";

    /// <summary>The Arabic form that fewest fonts have.</summary>
    private const string RareArabicLetter = "\uFE8D";

    private readonly World _world;
    private readonly JsonDocument _all;

    public SystemTexts(World world)
    {
        _world = world;
        _all = JsonDocument.Parse(new MemoryStream(world.Assets.Load<byte[]>(File)));       // skips the mark that some editors put before a text
    }

    public string Language =>
        _world.SystemSettings.Languages.Select(language => language.Split('-', '_')[0]).FirstOrDefault(IsKnown) ?? Fallback;

    public bool IsArabic => Language == Arabic;

    /// <summary>An unknown key is a text of its own.</summary>
    public string this[string key] => _all.RootElement.GetProperty(Language).TryGetProperty(key, out var text) ? text.GetString()! : key;

    public string Format(string key, params object[] values) => string.Format(CultureInfo.InvariantCulture, this[key], values);

    private bool IsKnown(string language) =>
        _all.RootElement.TryGetProperty(language, out _)
        && (language != Arabic || _world.Assets.Load<FontStyle>("fonts/regular").CanShow(RareArabicLetter));
}
