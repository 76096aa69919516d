namespace KivoChess.Ui;

/// <summary>Provides the game's texts in the player's language.</summary>
public interface ILocalizationController
{
    /// <summary>Raised when the language has changed, and once when the controller is ready.</summary>
    event Action? OnLanguageChange;

    ILocalizationFileProvider Provider { get; }
    CultureNumberFormatter NumberFormatter { get; }

    void Initialize();

    /// <summary>Returns the text in the active language, or an empty text if there is none.</summary>
    string GetValueByKey(string? key);

    /// <summary>Returns the codes of all languages. The same language can have several codes.</summary>
    List<string> GetLanguagesList();

    /// <summary>Returns one code for each language.</summary>
    List<string> GetLanguagesListUnique();

    List<LocalizationLanguage> GetLanguages();
    List<LocalizationLanguage> GetLanguagesUnique();
    string GetActual();
    string GetDefault();
    bool IsExist(string language);

    /// <summary>Whether the active language is written from right to left.</summary>
    bool IsArabic();

    /// <summary>Whether Arabic texts use Eastern Arabic digits.</summary>
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    /// <summary>Changes the language until the game ends. The next start uses the device's language again.</summary>
    void SetLanguage(string? languageCode);
}
