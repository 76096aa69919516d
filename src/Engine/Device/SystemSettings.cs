using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>What the player chose for the whole machine, and may choose anew while the game runs.</summary>
/// <param name="language">Takes the place of the system's languages, as "de" or "pt-BR".</param>
/// <param name="dark">Takes the place of the system's theme.</param>
/// <param name="region">Takes the place of the system's region, as "de-DE"; empty for one that is not known.</param>
public sealed unsafe class SystemSettings(string? language, bool? dark, string? region, Log log)
{
    /// <summary>The most wanted first; a language as "de" or "pt-BR". Never empty.</summary>
    public IReadOnlyList<string> Languages => language is null ? GetPreferredLanguages() : [language];

    /// <summary>Known once the window is open.</summary>
    public bool Dark => dark ?? SDL_GetSystemTheme() == SDL_SystemTheme.SDL_SYSTEM_THEME_DARK;

    /// <summary>As it is where the player lives, whatever language he reads. Where the system does not say, as it is for that language.</summary>
    public DayOfWeek FirstDayOfWeek
    {
        get
        {
            // Linux names the region apart from the language, for dates and times. Elsewhere the run-time knows it, and if the player likes another day.
            if (region is null && !OperatingSystem.IsLinux()) return CultureInfo.CurrentCulture.DateTimeFormat.FirstDayOfWeek;
            var known = region ?? Locale("LC_TIME");
            try { return CultureInfo.GetCultureInfo(known.Length > 0 ? known : Languages[0]).DateTimeFormat.FirstDayOfWeek; }
            catch (CultureNotFoundException) { return DayOfWeek.Sunday; }
        }
    }

    public event Action? Changed;

    /// <summary>A test plays the player who chooses something else.</summary>
    internal void SimulateChange(string? otherLanguage, bool? otherDark)
    {
        (language, dark) = (otherLanguage ?? language, otherDark ?? dark);
        RaiseChanged();
    }

    internal void RaiseChanged() => log.Notify(Changed, static listener => listener());

    /// <summary>What Linux has been told for one kind of things, as "de-DE"; empty for nothing in particular.</summary>
    private static string Locale(string kind)
    {
        string[] names = ["LC_ALL", kind, "LANG"];
        return ToLanguageTag(names.Select(Environment.GetEnvironmentVariable).FirstOrDefault(static value => !string.IsNullOrEmpty(value)) ?? "");
    }

    private static string ToLanguageTag(string locale) => locale.Split('.', '@')[0].Replace('_', '-') is var name and not ("C" or "POSIX") ? name : "";

    private static List<string> GetPreferredLanguages()
    {
        var found = OperatingSystem.IsLinux() ? LinuxLanguages() : SystemLanguages();
        if (found.Count == 0) found.Add("en");
        return found;
    }

    /// <summary>As other programs there read it. The window library begins with LANG, which is only what counts where nothing else is said.</summary>
    private static List<string> LinuxLanguages()
    {
        if (Locale("LC_MESSAGES") is not { Length: > 0 } language) return [];
        var wanted = Environment.GetEnvironmentVariable("LANGUAGE") ?? "";
        return [.. wanted.Split(':').Select(ToLanguageTag).Append(language).Where(static tag => tag.Length > 0).Distinct()];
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
