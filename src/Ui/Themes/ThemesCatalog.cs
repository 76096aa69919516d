/*
 * Resolves a theme index and a key to a value, with a fallback between two themes. The typed
 * getters pass a small reader to GetValue, which tries it on the one or two themes chosen by
 * GetThemesToSearch and stops at the first hit. The fallback works per key, so a theme may define
 * only the values in which it differs from the default theme.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>All themes by their index. Values that a theme does not have come from the default theme.</summary>
public sealed class ThemesCatalog
{
    /// <summary>
    /// Own delegate types are needed because Func cannot have out parameters.
    /// </summary>
    public delegate bool ValueDelegate<T>(ThemeSettings theme, string key, out T? value);
    public delegate bool ValueDelegate<T, T1>(ThemeSettings theme, string key, out T? value, out T1? value1);

    [Authored]
    public List<ThemeSettings?> Themes = [];

    /// <summary>
    /// If this index is outside the list, there is no fallback, and empty entries yield nothing.
    /// </summary>
    [Authored]
    public int DefaultThemeIndex;

    public bool GetColor(int currentTheme, string key, out Color value) =>
        GetValue(currentTheme, static (theme, key, out value) => theme.GetColor(key, out value), key, out value);

    public bool GetSprite(int currentTheme, string key, out Picture? value) =>
        GetValue(currentTheme, static (theme, key, out value) => theme.GetSprite(key, out value), key, out value);

    public bool GetSpriteExtended(int currentTheme, string key, out Picture? value, out float multiplier) =>
        GetValue(
            currentTheme,
            static (theme, key, out value, out multiplier) => theme.GetSpriteExtended(key, out value, out multiplier),
            key,
            out value,
            out multiplier
        );

    public bool GetState(int currentTheme, string key, out bool value) =>
        GetValue(currentTheme, static (theme, key, out value) => theme.GetState(key, out value), key, out value);

    /// <summary>
    /// Uses only the first theme, since each theme has a status bar style and there is no missing
    /// key to fall back for.
    /// </summary>
    public bool GetStatusBarStyle(int currentTheme, bool useDefault, out StatusBarStyle style)
    {
        var theme = GetThemesToSearch(currentTheme).First;
        style = theme?.GetStatusBar(useDefault) ?? StatusBarStyle.Default;
        return theme is not null;
    }

    public bool GetValue<T>(int currentTheme, ValueDelegate<T> reader, string key, out T? value)
    {
        // Needed because no reader runs if both themes are null.
        value = default;
        var (first, then) = GetThemesToSearch(currentTheme);
        return (first is not null && reader(first, key, out value))
            || (then is not null && reader(then, key, out value));
    }

    public bool GetValue<T, T1>(int currentTheme, ValueDelegate<T, T1> reader, string key, out T? value, out T1? value1)
    {
        value = default;
        value1 = default;
        var (first, then) = GetThemesToSearch(currentTheme);
        return (first is not null && reader(first, key, out value, out value1))
            || (then is not null && reader(then, key, out value, out value1));
    }

    /// <summary>
    /// Returns the theme with this index, and the default theme, which is searched if the first one lacks a value. An
    /// empty entry of the catalogue also means the default theme.
    /// </summary>
    private (ThemeSettings? First, ThemeSettings? Then) GetThemesToSearch(int index)
    {
        // An invalid index, such as -1, gives two nulls, so the lookup fails without trying the
        // default theme.
        if (index < 0 || index >= Themes.Count)
            return default;
        var standard = Themes.ElementAtOrDefault(DefaultThemeIndex);
        var theme = Themes[index] ?? standard;
        // Avoids searching the same theme twice. With themes A, null, B and default index 0, index
        // 0 and index 1 both give (A, null), while index 2 gives (B, A).
        return (theme, theme == standard ? null : standard);
    }
}
