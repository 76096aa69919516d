namespace KivoChess.Ui;

public enum SeparatorType { NumberGroupSeparator = 0, NumberDecimalSeparator = 1 }

/// <summary>Chooses the language file for the player and answers from its table.</summary>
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

    /// <summary>A code that no file has makes the default language active.</summary>
    void SetActualLocalization(string? code);

    bool UseHindu { get; }
    bool UseHijriCalendar { get; }

    /// <summary>Null where the active language has none of its own.</summary>
    string? GetSeparator(SeparatorType type);

    /// <summary>A missing key gives the empty text.</summary>
    bool TryGetValue(string key, out string value);

    string GetActualFileCode() => "";
    string[] GetAllFileCodes() => [];
}
