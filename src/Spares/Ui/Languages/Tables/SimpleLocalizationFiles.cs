using System.Text;

namespace KivoChess.Ui;

/// <summary>A list of languages that is created by code.</summary>
public sealed class SimpleLocalizationFiles(bool useHindu, bool useHijriCalendar, List<ILocalizationFile> files)
    : ILocalizationFiles
{
    public List<ILocalizationFile> Files => files;
    public bool UseHindu => useHindu;
    public bool UseHijriCalendar => useHijriCalendar;
}

/// <summary>Returns the texts of one language.</summary>
public interface ITextFileProvider
{
    /// <summary>Returns the whole table of texts as JSON.</summary>
    string GetTextFileString();
}

/// <summary>A table of texts that is only requested when its language is selected.</summary>
public sealed class SimpleLocalizationTextFile(ITextFileProvider provider) : ILocalizationTextFile
{
    private byte[]? _file;

    /// <summary>Uses the languages and settings of an existing table.</summary>
    public SimpleLocalizationTextFile(LocalizationTextRichFile like, ITextFileProvider provider)
        : this(provider)
    {
        Languages = like.Languages;
        LanguageCode = like.LanguageCode;
        LanguageCodeFull = like.LanguageCodeFull;
        LanguageCodes = like.LanguageCodes;
        IsArabic = like.IsArabic;
        IsDefault = like.IsDefault;
        FileCode = like.FileCode;
    }

    public List<LocalizationLanguage> Languages { get; init; } = [];
    public string LanguageCode { get; init; } = "";
    public string LanguageCodeFull { get; init; } = "";
    public string[] LanguageCodes { get; init; } = [];
    public bool IsArabic { get; init; }
    public bool IsDefault { get; init; }
    public string FileCode { get; init; } = "";
    public byte[] File => _file ??= Encoding.UTF8.GetBytes(provider.GetTextFileString());

    public void UnloadFiles() => _file = null;
}
