using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Provides the game's own texts. At the start, uses the first of the device's languages that the game has.
/// </summary>
public sealed class LocalizationTextFileProvider(
    ILanguageDetector detector,
    ILocalizationFiles files,
    CultureInfoConfig? cultures
) : LocalizationTextFileProviderBase(files), ILocalizationFileProvider
{
    private string[] _actualCodes = [];
    private bool? _canShowArabic;

    public void Initialize()
    {
        if (IsInitialized)
            return;
        ConfigureDefaultCode();
        _ = detector.GetLanguages().Exists(TryActivateFor) || DefaultLanguages.Exists(TryActivateFor);
        IsInitialized = true;
    }

    /// <summary>
    /// Returns the code of the best language for the current device settings, which may have changed since the start.
    /// </summary>
    public string GetPreferredCode()
    {
        foreach (var language in detector.GetLanguages())
            if (
                LocalizationFileSelector.SelectPreferredFile(language, AllFiles) is { } file
                && (file.LanguageCode == ActualCode || Load(file) is not null)
            )
                return file.LanguageCode;
        return DefaultCode;
    }

    public void SetActualLocalization(string? code) => TryUpdateLanguageCode(code);

    public bool TryGetValue(string key, out string value) => TryGetValueByKey(key, out value);

    public string? GetSeparator(SeparatorType type) => cultures?.GetSeparator(ActualCode, type);

    public bool IsExist(string lanCode) => AllFiles.Exists(file => file.LanguageCodes.Contains(lanCode));

    public bool IsArabic() => IsTableArabic;

    public bool UseHindu => FileSet!.UseHindu;
    public bool UseHijriCalendar => FileSet!.UseHijriCalendar;

    public string GetActualCode() => ActualCode;

    public string[] GetActualCodes() => _actualCodes;

    public List<LocalizationLanguage> GetActualLanguages() => ActualLanguages;

    public string GetDefaultCode() => DefaultCode;

    public List<LocalizationLanguage> GetDefaultLanguages() => DefaultLanguages;

    public IReadOnlyDictionary<string, string> GetActualLocalization() => Table;

    public List<string> GetLanguagesList() => [.. AllFiles.SelectMany(file => file.LanguageCodes)];

    public List<string> GetLanguagesListUnique() => [.. AllFiles.Select(file => file.LanguageCode)];

    public List<LocalizationLanguage> GetLanguages() => [.. AllFiles.SelectMany(file => file.Languages)];

    public List<LocalizationLanguage> GetLanguagesUnique() => [.. AllFiles.Select(file => file.Languages[0])];

    protected override void OnActualCodeSet(ILocalizationFile file) => _actualCodes = file.LanguageCodes;

    protected override LocalizationData<string>? Load(ILocalizationFile file) =>
        file.IsArabic && !CanShowArabic() ? null : base.Load(file);

    private bool TryActivateFor(LocalizationLanguage language) =>
        TryActivate(LocalizationFileSelector.SelectPreferredFile(language, AllFiles));

    /// <summary>
    /// Returns whether the system has a font for Arabic. The game's own font has no Arabic letters, and few system
    /// fonts have all forms.
    /// </summary>
    private bool CanShowArabic()
    {
        if (_canShowArabic is { } known)
            return known;
        _canShowArabic = World
            .Current.Assets.Load<FontStyle>("fonts/regular")
            .CanShow(ArabicLetters.FontTestLetterForm);
        if (_canShowArabic is false)
            World.Current.Log.Warn("No font of this system can show Arabic, so the game is not offered in it");
        return _canShowArabic.Value;
    }
}
