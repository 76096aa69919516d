using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>Settings that the player has chosen for the whole machine. They can change while the game runs.</summary>
/// <param name="language">Replaces the system's languages, such as "de" or "pt-BR".</param>
/// <param name="dark">Replaces the system's theme.</param>
/// <param name="region">Replaces the system's region, such as "de-DE". Empty means unknown.</param>
public sealed unsafe class SystemSettings(string? language, bool? dark, string? region, Log log)
{
    /// <summary>Languages such as "de" or "pt-BR", the preferred one first. Never empty.</summary>
    public IReadOnlyList<string> Languages => language is null ? GetPreferredLanguages() : [language];

    /// <summary>Whether the system uses a dark theme. Only known after the window has been opened.</summary>
    public bool Dark => dark ?? SDL_GetSystemTheme() == SDL_SystemTheme.SDL_SYSTEM_THEME_DARK;

    /// <summary>
    /// First day of the week in the player's region. If the region is unknown, that of the language is used.
    /// </summary>
    public DayOfWeek FirstDayOfWeek
    {
        get
        {
            // On Linux the region is a separate setting for dates and times. Elsewhere the runtime knows the region,
            // and also a first day that the player has chosen.
            if (region is null && !OperatingSystem.IsLinux())
                return CultureInfo.CurrentCulture.DateTimeFormat.FirstDayOfWeek;
            var known = region ?? Locale("LC_TIME");
            try
            {
                return CultureInfo
                    .GetCultureInfo(known.Length > 0 ? known : Languages[0])
                    .DateTimeFormat.FirstDayOfWeek;
            }
            catch (CultureNotFoundException)
            {
                return DayOfWeek.Sunday;
            }
        }
    }

    public event Action? Changed;

    /// <summary>Simulates a player who changes the system's settings in a test.</summary>
    internal void SimulateChange(string? otherLanguage, bool? otherDark)
    {
        language = otherLanguage ?? language;
        dark = otherDark ?? dark;
        RaiseChanged();
    }

    internal void RaiseChanged() => log.Notify(Changed, static listener => listener());

    /// <summary>Returns a Linux setting for one category, such as "de-DE". Empty if it is not set.</summary>
    private static string Locale(string kind)
    {
        string[] names = ["LC_ALL", kind, "LANG"];
        return ToLanguageTag(
            names
                .Select(Environment.GetEnvironmentVariable)
                .FirstOrDefault(static value => !string.IsNullOrEmpty(value))
                ?? ""
        );
    }

    private static string ToLanguageTag(string locale) =>
        locale.Split('.', '@')[0].Replace('_', '-') is var name and not ("C" or "POSIX") ? name : "";

    private static List<string> GetPreferredLanguages()
    {
        var found = OperatingSystem.IsLinux() ? LinuxLanguages() : SystemLanguages();
        if (found.Count == 0)
            found.Add("en");
        return found;
    }

    /// <summary>
    /// Returns the languages in the order that other Linux programs use. The window library starts with LANG, although
    /// that is only the last fallback.
    /// </summary>
    private static List<string> LinuxLanguages()
    {
        if (Locale("LC_MESSAGES") is not { Length: > 0 } language)
            return [];
        var wanted = Environment.GetEnvironmentVariable("LANGUAGE") ?? "";
        return
        [
            .. wanted.Split(':').Select(ToLanguageTag).Append(language).Where(static tag => tag.Length > 0).Distinct(),
        ];
    }

    private static List<string> SystemLanguages()
    {
        List<string> found = [];
        using var locales = SDL_GetPreferredLocales();
        for (var i = 0; i < (locales?.Count ?? 0); i++)
        {
            var country = Marshal.PtrToStringUTF8((nint)locales![i].country);
            found.Add(Marshal.PtrToStringUTF8((nint)locales[i].language) + (country is null ? "" : $"-{country}"));
        }
        return found;
    }
}
