using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Reads string tables and compares their language codes.</summary>
public static class LocalizationFileExtensions
{
    private static readonly JsonDocumentOptions _lenientOptions = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    /// <summary>
    /// Reads the texts of a file. Returns null if the table is damaged or has a key twice, so that another language is
    /// used instead of an incomplete one.
    /// </summary>
    public static LocalizationData<string>? CreateData(this ILocalizationTextFile file)
    {
        try
        {
            // Does not use the game's JSON library, because loading the library would delay the first frame. Reads from
            // a stream, because this skips a byte order mark at the start of the file.
            using var document = JsonDocument.Parse(new MemoryStream(file.File), _lenientOptions);
            List<LocalizationItem<string>> items =
            [
                .. GetMember(document.RootElement, "LocalizationList")
                    .EnumerateArray()
                    .Select(item => new LocalizationItem<string>(GetText(item, "Key"), GetText(item, "Value"))),
            ];
            return new()
            {
                LocalizationList = items,
                LocalizationDictionary = items.ToDictionary(item => item.Key, item => item.Value),
                IsArabic = file.IsArabic,
                IsDefault = file.IsDefault,
            };
        }
        catch (Exception problem)
        {
            World.Current.Log.Error(problem, $"the texts of '{file.LanguageCodeFull}'");
            return null;
        }
    }

    /// <summary>Returns whether the file has this language code.</summary>
    public static bool EqualsCode(this ILocalizationFile file, string code) =>
        Array.Exists(file.LanguageCodes, one => one.Trim() == code);

    public static bool EqualsStartOfCode(this ILocalizationFile file, string code) =>
        Array.Exists(file.LanguageCode.ToLowerInvariant().Split(','), one =>
            one.Trim().StartsWith(code, StringComparison.Ordinal)
        );

    private static string GetText(JsonElement item, string name) =>
        GetMember(item, name).GetString() ?? throw new FormatException($"An entry has no {name}");

    private static JsonElement GetMember(JsonElement of, string name)
    {
        foreach (var member in of.EnumerateObject())
            if (member.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return member.Value;
        throw new FormatException($"There is no {name}");
    }
}
