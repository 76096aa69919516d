namespace KivoChess.Ui;

/// <summary>All language files of the game or of one feature.</summary>
public interface ILocalizationFiles
{
    List<ILocalizationFile> Files { get; }
    bool UseHindu { get; }
    bool UseHijriCalendar { get; }
}

/// <summary>A file with all texts in one language.</summary>
public interface ILocalizationFile
{
    List<LocalizationLanguage> Languages { get; }

    /// <summary>Main code of the file's language. It is also in <see cref="LanguageCodes"/>.</summary>
    string LanguageCode { get; }

    string LanguageCodeFull { get; }
    string[] LanguageCodes { get; }

    /// <summary>Whether the language is written from right to left.</summary>
    bool IsArabic { get; }

    bool IsDefault { get; }

    /// <summary>File name without its extension.</summary>
    string FileCode { get; }
}

public interface ILocalizationTextFile : ILocalizationFile
{
    /// <summary>The texts as JSON.</summary>
    byte[] File { get; }

    /// <summary>Releases the loaded texts, if they can be loaded again.</summary>
    void UnloadFiles();
}
