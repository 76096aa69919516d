using System.Globalization;
using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Texts of the device, in the first of the player's languages that it has. They do not depend on the texts of the
/// game.
/// </summary>
internal sealed class SystemTexts
{
    private const string File = "data/device/texts.json";
    private const string Fallback = "en";
    private const string Arabic = "ar";

    /// <summary>
    /// The Arabic letter that is missing in most fonts. It is used to test whether a font can show Arabic.
    /// </summary>
    private const string ArabicPresentationForm = "\uFE8D";

    private readonly World _world;
    private readonly JsonDocument _all;

    public SystemTexts(World world)
    {
        _world = world;
        // A stream, because its byte order mark is skipped.
        _all = JsonDocument.Parse(new MemoryStream(world.Assets.Load<byte[]>(File)));
    }

    public string Language =>
        _world.SystemSettings.Languages.Select(language => language.Split('-', '_')[0]).FirstOrDefault(IsKnown)
        ?? Fallback;

    public bool IsArabic => Language == Arabic;

    /// <summary>Returns the text, or the key itself if it is unknown.</summary>
    public string this[string key] =>
        _all.RootElement.GetProperty(Language).TryGetProperty(key, out var text) ? text.GetString()! : key;

    public string Format(string key, params object[] values) =>
        string.Format(CultureInfo.InvariantCulture, this[key], values);

    private bool IsKnown(string language) =>
        _all.RootElement.TryGetProperty(language, out _)
        && (language != Arabic || _world.Assets.Load<FontStyle>("fonts/regular").CanShow(ArabicPresentationForm));
}
