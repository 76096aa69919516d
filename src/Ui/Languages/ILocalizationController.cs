namespace KivoChess.Ui;

/// <summary>The game's texts in the player's language.</summary>
public interface ILocalizationController
{
    /// <summary>Also raised once when the controller itself is ready.</summary>
    event Action? OnLanguageChange;

    ILocalizationFileProvider Provider { get; }
    CultureNumberFormatter NumberFormatter { get; }

    void Initialize();

    /// <summary>The text in the active language; empty if there is none.</summary>
    string GetValueByKey(string? key);

    /// <summary>The codes of all languages, several for some files.</summary>
    List<string> GetLanguagesList();

    /// <summary>One code for each file.</summary>
    List<string> GetLanguagesListUnique();

    List<LocalizationLanguage> GetLanguages();
    List<LocalizationLanguage> GetLanguagesUnique();
    string GetActual();
    string GetDefault();
    bool IsExist(string language);

    /// <summary>Whether the active language is read from right to left.</summary>
    bool IsArabic();

    /// <summary>Whether Arabic texts write their numbers with Eastern Arabic digits.</summary>
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    /// <summary>Lasts until the game ends: the next start asks the device again.</summary>
    void SetLanguage(string? languageCode);
}
