namespace KivoChess.Ui;

public enum SeparatorType
{
    NumberGroupSeparator = 0,
    NumberDecimalSeparator = 1,
}

/// <summary>Chooses the language file for the player and provides its texts.</summary>
public interface ILocalizationFileProvider
{
    void Initialize();
    bool IsExist(string lanCode);
    bool IsArabic();
    string GetActualCode();
    List<LocalizationLanguage> GetActualLanguages();
    string[] GetActualCodes();
    string GetDefaultCode();
    List<LocalizationLanguage> GetDefaultLanguages();
    IReadOnlyDictionary<string, string> GetActualLocalization();
    List<string> GetLanguagesList();
    List<string> GetLanguagesListUnique();
    List<LocalizationLanguage> GetLanguages();
    List<LocalizationLanguage> GetLanguagesUnique();

    /// <summary>Activates a language, or the default language if no file has this code.</summary>
    void SetActualLocalization(string? code);

    bool UseHindu { get; }
    bool UseHijriCalendar { get; }

    /// <summary>Returns the separator of the active language, or null if it uses the English one.</summary>
    string? GetSeparator(SeparatorType type);

    /// <summary>Returns whether there is a text for the key. If not, the value is an empty text.</summary>
    bool TryGetValue(string key, out string value);

    string GetActualFileCode() => "";
    string[] GetAllFileCodes() => [];
}
