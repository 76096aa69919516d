/*
 * Holds the authored list of string tables and derives their codes and names on demand. Each
 * table's bytes are reached through an asset that UnloadFiles releases.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>The language files of the game itself.</summary>
public sealed class LocalizationRichFiles : ILocalizationFiles
{
    [Authored]
    public List<LocalizationTextRichFile> FilesList = [];

    [Authored]
    public bool UseHindu { get; set; }

    [Authored]
    public bool UseHijriCalendar { get; set; }

    /// <summary>
    /// Builds a new list at each read, so changing the result leaves FilesList as it was.
    /// </summary>
    public List<ILocalizationFile> Files => [.. FilesList];
}

/// <summary>A string table that is loaded when its language is chosen.</summary>
public sealed class LocalizationTextRichFile : ILocalizationTextFile
{
    [Authored]
    private Asset<byte[]> _file;

    [Authored]
    public List<LocalizationLanguage> Languages { get; set; } = [];

    /// <summary>
    /// Authored apart from Languages, so it must be kept equal to one of LanguageCodes.
    /// </summary>
    [Authored]
    public string LanguageCode { get; set; } = "";

    [Authored]
    public bool IsArabic { get; set; }

    [Authored]
    public bool IsDefault { get; set; }

    /// <summary>
    /// Code "pt" with Country "br" gives "ptbr", without a separator.
    /// </summary>
    public string[] LanguageCodes => [.. Languages.Select(language => $"{language}")];
    public string LanguageCodeFull => string.Join(',', LanguageCodes);
    public string FileCode => Path.GetFileNameWithoutExtension($"{_file}");
    public byte[] File => _file.Value;

    public void UnloadFiles() => _file.Release();
}
