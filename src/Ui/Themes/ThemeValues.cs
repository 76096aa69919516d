using KivoChess.Engine;

namespace KivoChess.Ui;

public interface IKeyElement
{
    string Key { get; set; }
}

public sealed class ThemeDataColor : IKeyElement
{
    [Authored]
    public string Key { get; set; } = "";

    [Authored]
    public Color Value;
}

public sealed class ThemeDataSprite : IKeyElement
{
    [Authored]
    public string Key { get; set; } = "";

    [Authored]
    public Picture? Value;

    /// <summary>Factor for the borders of a sliced picture: at 2 they are drawn half as wide.</summary>
    [Authored]
    public float PPUMultiplier = 1;
}

public sealed class ThemeDataBool : IKeyElement
{
    [Authored]
    public string Key { get; set; } = "";

    [Authored]
    public bool Value;
}

/// <summary>Finds theme values by key. If a key is in a list twice, the first value is returned.</summary>
internal static class ThemeListExtensions
{
    public static bool GetColor(this List<ThemeDataColor> colors, string key, out Color value)
    {
        var found = colors.Find(element => element.Key == key);
        value = found?.Value ?? Color.Clear;
        return found is not null;
    }

    public static bool GetSprite(
        this List<ThemeDataSprite> sprites,
        string key,
        out Picture? value,
        out float multiplier
    )
    {
        var found = sprites.Find(element => element.Key == key);
        value = found?.Value;
        multiplier = found?.PPUMultiplier ?? 1;
        return found is not null;
    }
}
