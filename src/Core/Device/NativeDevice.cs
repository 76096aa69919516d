using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>What only the phone's native side knows about the device. Where it does not answer, the engine's screen and system do.</summary>
public static class NativeDevice
{
    private const string Utils = "com.kivolane.core.CoreEngineUtils";
    private const string Helper = "com.kivolane.DeviceHelper";
    private const string Languages = "com.kivolane.wrappers.KivoUtils";

    private static Screen Screen => World.Current.Screen;

    /// <summary>In pixels; 0 when there is none.</summary>
    public static int StatusBarHeight =>
        World.Current.Native.Call<int?>(Utils, "GetStatusBarHeight") ?? (int)(Screen.Pixels.Y - Screen.SafeArea.Top);

    public static int PointsToPixels(int points) =>
        World.Current.Native.Call<int?>(Utils, "PointsToPixels", points) ?? (int)MathF.Round(points * Screen.Scale);

    /// <summary>Pixels for each unit of layout.</summary>
    public static float Scale => World.Current.Native.Call<float?>(Helper, "getNativeScale") ?? Screen.Scale;

    /// <summary>The most wanted first; never empty.</summary>
    public static IReadOnlyList<Language> PreferredLanguages
    {
        get
        {
            var told = Parse(World.Current.Native.Call<string?>(Languages, "GetPreferredLanguages"));
            return told.Count > 0 ? told : [.. World.Current.SystemSettings.Languages.Select(Language.Parse)];
        }
    }

    /// <summary>Read without the JSON library, because the game needs its language before it shows anything.</summary>
    private static List<Language> Parse(string? json)
    {
        if (string.IsNullOrEmpty(json)) return [];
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

        static Language Read(JsonElement one) => new(Text(one, "Code"), Text(one, "Country"), Text(one, "Variant"), Text(one, "Script"));
        static string Text(JsonElement language, string name) => language.TryGetProperty(name, out var text) ? text.GetString() ?? "" : "";
    }
}
