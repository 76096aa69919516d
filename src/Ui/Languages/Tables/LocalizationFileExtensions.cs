using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Reads string tables and compares their codes.</summary>
public static class LocalizationFileExtensions
{
    private static readonly JsonDocumentOptions _lenientOptions = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>Null for a damaged table, or one with a key twice: half a language would be worse than another one.</summary>
    public static LocalizationData<string>? CreateData(this ILocalizationTextFile file)
    {
        try
        {
            // Not through the game's JSON library, whose first use would delay the first picture.
            using var document = JsonDocument.Parse(new MemoryStream(file.File), _lenientOptions);     // skips the mark that some editors put before a text
            List<LocalizationItem<string>> items =
                [.. GetMember(document.RootElement, "LocalizationList").EnumerateArray().Select(item => new LocalizationItem<string>(GetText(item, "Key"), GetText(item, "Value")))];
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

    /// <summary>Whether the file serves this code.</summary>
    public static bool EqualsCode(this ILocalizationFile file, string code) => Array.Exists(file.LanguageCodes, one => one.Trim() == code);

    public static bool EqualsStartOfCode(this ILocalizationFile file, string code) =>
        Array.Exists(file.LanguageCode.ToLowerInvariant().Split(','), one => one.Trim().StartsWith(code, StringComparison.Ordinal));

    private static string GetText(JsonElement item, string name) => GetMember(item, name).GetString() ?? throw new FormatException($"an entry without {name}");

    private static JsonElement GetMember(JsonElement of, string name)
    {
        foreach (var member in of.EnumerateObject())
            if (member.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) return member.Value;
        throw new FormatException($"{name} is missing");
    }
}
