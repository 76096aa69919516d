/*
 * Registers a fake plugin in a world's native registry that reports a fixed list of languages as
 * hand-built JSON, so a test chooses the device's languages with one call.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

/// <summary>Simulates the native side of a phone with these languages in its settings, such as "de-CH fr-CH".</summary>
public sealed class DeviceLanguages : NativePlugin
{
    private readonly string[] _languages;

    private DeviceLanguages(string languages) =>
        _languages = languages.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static void Set(World world, string languages) =>
        world.Native.Register("com.kivolane.wrappers.KivoUtils", new DeviceLanguages(languages));

    public string GetPreferredLanguages() => $$"""{"Languages":[{{string.Join(',', _languages.Select(ToJson))}}]}""";

    private static string ToJson(string language)
    {
        var parts = language.Split('-');
        // A second part of four letters is taken as the script: "zh-Hant-TW" gives Hant and TW,
        // "de-CH" gives no script and CH, and "de" leaves both empty.
        var (script, country) = parts is [_, { Length: 4 }, ..]
            ? (parts[1], parts.ElementAtOrDefault(2))
            : ("", parts.ElementAtOrDefault(1));
        return $$"""{"Code":"{{parts[0]}}","Country":"{{country}}","Variant":"","Script":"{{script}}"}""";
    }
}
