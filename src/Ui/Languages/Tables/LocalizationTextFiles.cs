using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The language files of a feature package, which can also be downloaded.</summary>
[PackSafe]
public sealed class LocalizationTextFiles : ILocalizationFiles
{
    [Authored]
    public List<LocalizationTextFile> FilesList = [];

    [Authored]
    public bool UseHindu { get; set; }

    [Authored]
    public bool UseHijriCalendar { get; set; }

    public List<ILocalizationFile> Files => [.. FilesList];
}

/// <summary>A string table with a list of its language codes, such as "pt,ptbr".</summary>
[PackSafe]
public sealed class LocalizationTextFile : ILocalizationTextFile
{
    [Authored]
    private Asset<byte[]> _file;

    public LocalizationTextFile() { }

    /// <summary>Creates a file from a table that is already loaded.</summary>
    public LocalizationTextFile(byte[] table) => _file = new(table);

    [Authored]
    public List<LocalizationLanguage> Languages { get; set; } = [];

    /// <summary>All language codes, separated by commas. The first one is the main code.</summary>
    [Authored]
    public string LanguageCodeFull { get; set; } = "";

    [Authored]
    public bool IsArabic { get; set; }

    [Authored]
    public bool IsDefault { get; set; }

    public string[] LanguageCodes => LanguageCodeFull.Split(',');
    public string LanguageCode => LanguageCodes[0];
    public string FileCode => Path.GetFileNameWithoutExtension($"{_file}");
    public byte[] File => _file.Value;

    public void UnloadFiles() { }
}
