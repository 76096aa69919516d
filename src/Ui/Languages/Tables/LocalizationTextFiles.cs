using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The languages of a feature package, perhaps a downloaded one.</summary>
[PackSafe]
public sealed class LocalizationTextFiles : ILocalizationFiles
{
    [Authored] public List<LocalizationTextFile> FilesList = [];
    [Authored] public bool UseHindu { get; set; }
    [Authored] public bool UseHijriCalendar { get; set; }

    public List<ILocalizationFile> Files => [.. FilesList];
}

/// <summary>A string table whose codes are written down one by one: "pt,ptbr".</summary>
[PackSafe]
public sealed class LocalizationTextFile : ILocalizationTextFile
{
    [Authored] private Asset<byte[]> _file;

    public LocalizationTextFile() { }

    /// <summary>A table that was loaded by someone else.</summary>
    public LocalizationTextFile(byte[] table) => _file = new(table);

    [Authored] public List<LocalizationLanguage> Languages { get; set; } = [];

    /// <summary>All codes with commas between them; the first one is the file's own.</summary>
    [Authored] public string LanguageCodeFull { get; set; } = "";

    [Authored] public bool IsArabic { get; set; }
    [Authored] public bool IsDefault { get; set; }

    public string[] LanguageCodes => LanguageCodeFull.Split(',');
    public string LanguageCode => LanguageCodes[0];
    public string FileCode => Path.GetFileNameWithoutExtension($"{_file}");
    public byte[] File => _file.Value;

    public void UnloadFiles() { }
}
