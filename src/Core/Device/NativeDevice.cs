using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Device data from the phone's native code. Values that it does not provide come from the engine.</summary>
public static class NativeDevice
{
    private const string Utils = "com.kivolane.core.CoreEngineUtils";
    private const string Helper = "com.kivolane.DeviceHelper";
    private const string Languages = "com.kivolane.wrappers.KivoUtils";

    private static Screen Screen => World.Current.Screen;

    /// <summary>Height in pixels, or 0 if there is no status bar.</summary>
    public static int StatusBarHeight =>
        World.Current.Native.Call<int?>(Utils, "GetStatusBarHeight") ?? (int)(Screen.Pixels.Y - Screen.SafeArea.Top);

    public static int PointsToPixels(int points) =>
        World.Current.Native.Call<int?>(Utils, "PointsToPixels", points) ?? (int)MathF.Round(points * Screen.Scale);

    /// <summary>Number of pixels in one layout unit.</summary>
    public static float Scale => World.Current.Native.Call<float?>(Helper, "getNativeScale") ?? Screen.Scale;

    /// <summary>Languages that the player prefers, the most preferred first. Never empty.</summary>
    public static IReadOnlyList<Language> PreferredLanguages
    {
        get
        {
            var told = Parse(World.Current.Native.Call<string?>(Languages, "GetPreferredLanguages"));
            return told.Count > 0 ? told : [.. World.Current.SystemSettings.Languages.Select(Language.Parse)];
        }
    }

    /// <summary>Parses the list without the JSON library, which would delay the start of the game.</summary>
    private static List<Language> Parse(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return [];
        try
        {
            using var document = JsonDocument.Parse(json);
            return [.. document.RootElement.GetProperty("Languages").EnumerateArray().Select(Read)];
        }
        catch (Exception problem) when (problem is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            World.Current.Log.Error(problem, "preferred languages");
            return [];
        }

        static Language Read(JsonElement one) =>
            new(Text(one, "Code"), Text(one, "Country"), Text(one, "Variant"), Text(one, "Script"));
        static string Text(JsonElement language, string name) =>
            language.TryGetProperty(name, out var text) ? text.GetString() ?? "" : "";
    }
}
