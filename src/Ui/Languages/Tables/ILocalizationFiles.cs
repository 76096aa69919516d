namespace KivoChess.Ui;

/// <summary>All the languages that the game, or one feature of it, has texts for.</summary>
public interface ILocalizationFiles
{
    List<ILocalizationFile> Files { get; }
    bool UseHindu { get; }
    bool UseHijriCalendar { get; }
}

/// <summary>One string table, and which languages it serves.</summary>
public interface ILocalizationFile
{
    List<LocalizationLanguage> Languages { get; }

    /// <summary>What the game calls the file's language; one of <see cref="LanguageCodes"/>.</summary>
    string LanguageCode { get; }

    string LanguageCodeFull { get; }
    string[] LanguageCodes { get; }

    /// <summary>The language is read from right to left.</summary>
    bool IsArabic { get; }

    bool IsDefault { get; }

    /// <summary>The table's file name without ending.</summary>
    string FileCode { get; }
}

public interface ILocalizationTextFile : ILocalizationFile
{
    /// <summary>The table itself, as JSON.</summary>
    byte[] File { get; }

    /// <summary>Lets go of what can be loaded again.</summary>
    void UnloadFiles();
}
