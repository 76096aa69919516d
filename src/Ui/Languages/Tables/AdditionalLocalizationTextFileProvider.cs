namespace KivoChess.Ui;

/// <summary>Provides the texts of a feature package in the language of the game.</summary>
public class AdditionalLocalizationTextFileProvider(string type, string name, ILocalizationFiles? files, int priority)
    : LocalizationTextFileProviderBase(files),
        IAdditionalLocalizationProvider
{
    private HashSet<string>? _codes;

    public virtual int ProviderPriority { get; } = priority;
    public virtual string ProviderName { get; } = type;
    public virtual string InternalName { get; } = name;

    /// <summary>
    /// Chooses the file for the game's language. Call <see cref="SetLanguageCode"/> when the language changes later.
    /// </summary>
    public void Initialize(string actualCode)
    {
        if (IsInitialized)
            return;
        ConfigureDefaultCode();
        ParseLanguageCodes([actualCode]);
        IsInitialized = true;
    }

    public virtual bool HasAnyLanguageFile() => AllFiles.Count > 0;

    public virtual void SetLanguageCode(string? languageCode) => TryUpdateLanguageCode(languageCode);

    public virtual bool HasLanguageCode(string languageCode) =>
        (_codes ??= [.. AllFiles.SelectMany(file => file.LanguageCodes)]).Contains(languageCode);

    public virtual bool TryGetValue(string key, out string value) => TryGetValueByKey(key, out value);
}
