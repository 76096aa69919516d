using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Ui;

/// <summary>
/// Provides the texts of one active language out of a set of files. If no file has the requested language, the default
/// language is used.
/// </summary>
public abstract class LocalizationTextFileProviderBase(ILocalizationFiles? files)
{
    private static readonly char[] _delimiters = [' ', '-', '_'];

    private LocalizationData<string>? _table;

    protected ILocalizationFiles? FileSet { get; } = files;
    protected List<ILocalizationFile> AllFiles => FileSet?.Files ?? [];
    protected bool IsInitialized { get; set; }

    protected string ActualCode { get; private set; } = "";
    protected string ActualFileCode { get; private set; } = "";
    protected List<LocalizationLanguage> ActualLanguages { get; private set; } = [];
    protected string DefaultCode { get; private set; } = "";
    protected List<LocalizationLanguage> DefaultLanguages { get; private set; } = [];

    protected bool IsTableArabic => _table?.IsArabic ?? false;
    protected IReadOnlyDictionary<string, string> Table => _table?.LocalizationDictionary ?? [];

    public string GetActualFileCode() => ActualFileCode;

    public string[] GetAllFileCodes() => [.. AllFiles.Select(file => file.FileCode)];

    /// <summary>Called after another file was chosen as the current one.</summary>
    protected virtual void OnActualCodeSet(ILocalizationFile file) { }

    /// <summary>Returns the texts of a file, or null if it cannot be used.</summary>
    protected virtual LocalizationData<string>? Load(ILocalizationFile file) =>
        (file as ILocalizationTextFile)?.CreateData();

    public bool TryGetValueByKey(string key, out string value)
    {
        var found = Table.TryGetValue(key, out var text);
        value = text ?? "";
        return found;
    }

    /// <summary>Reads the default language from the first file that is marked as the default.</summary>
    protected void ConfigureDefaultCode()
    {
        if (AllFiles.Find(file => file.IsDefault) is { } file)
        {
            DefaultCode = file.LanguageCode;
            DefaultLanguages = file.Languages;
        }
    }

    /// <summary>Activates the first of these languages that has a usable file, or the default language.</summary>
    protected void ParseLanguageCodes(IEnumerable<string> codes)
    {
        if (!codes.Any(code => TrySetCode(FixCode(code))))
            TrySetCode(DefaultCode);
    }

    protected void TryUpdateLanguageCode(string? code)
    {
        if (string.IsNullOrEmpty(code) || code == ActualCode)
            return;
        foreach (var file in AllFiles)
            (file as ILocalizationTextFile)?.UnloadFiles();
        ParseLanguageCodes([code]);
    }

    protected bool TryActivate([NotNullWhen(true)] ILocalizationFile? file)
    {
        if (file is null || Load(file) is not { } table)
            return false;
        _table = table;
        ActualCode = file.LanguageCode;
        ActualFileCode = file.FileCode;
        ActualLanguages = file.Languages;
        OnActualCodeSet(file);
        return true;
    }

    /// <summary>Returns the code in the form that files use: "PT_br" and "pt-BR" both become "ptbr".</summary>
    public static string FormatLangCode(string code, out string[] parts)
    {
        parts = code.ToLowerInvariant().Split(_delimiters);
        return string.Concat(parts.Take(2));
    }

    private bool TrySetCode(string? code) =>
        !string.IsNullOrEmpty(code) && AllFiles.Exists(file => file.LanguageCodes.Contains(code) && TryActivate(file));

    /// <summary>
    /// Returns the code that the files use for a language. Tries the language with its country first, then without.
    /// </summary>
    private string? FixCode(string code)
    {
        var whole = FormatLangCode(code, out var parts);
        return FindFileCode(whole) is { Length: > 0 } found ? found : FindFileCode(parts[0]);
    }

    private string? FindFileCode(string code)
    {
        if (code.Length == 0)
            return null;
        return (
            AllFiles.Find(file => file.EqualsCode(code)) ?? AllFiles.Find(file => file.EqualsStartOfCode(code))
        )?.LanguageCode;
    }
}
