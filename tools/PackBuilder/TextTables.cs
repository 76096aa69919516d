/*
 * Builds the text files of one bundle: a JSON file for each language and an index of them named
 * texts.xml. Create goes through the languages in languages.xml, takes the entries either from the
 * bundle's own table through Column or from the game's table for that language, and filters them
 * by key. It is an iterator, so tables are read and mistakes are thrown while the caller
 * enumerates. The index comes last because the loop collects its items.
 */
using System.Text;
using System.Xml.Linq;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.PackBuilder;

/// <summary>
/// Creates the texts of a bundle in all languages. They come either from the game's own tables, or from one table of
/// the bundle that contains all languages. An attribute can select texts by the start of their keys.
/// </summary>
internal static class TextTables
{
    private const string Folder = "texts/";
    private const string Languages = Folder + "languages.xml";

    public static IEnumerable<(string Path, byte[] Content)> Create(XElement texts, string here, Sources source)
    {
        // Stays null without the attribute, which keeps all texts. With "menu. shop." a text is
        // kept if its key starts with either piece.
        var beginnings = ((string?)texts.Attribute("keys"))?.Split(' ');
        var list = new XElement("filesList");
        foreach (
            var language in source
                .ReadXml(Languages)
                .Descendants("Item")
                .Where(item => item.Parent!.Name == "filesList")
        )
        {
            var code = (string)language.Attribute("languageCode")!;
            var path = $"{Folder}{code}.json";
            var entries = (string?)texts.Attribute("table") is { } table
                ? Column(Path.Combine(here, table), code, source)
                : source.ReadJson<JObject>(path)["LocalizationList"]!;
            yield return (
                path,
                Encoding.UTF8.GetBytes(
                    new JObject { ["LocalizationList"] = new JArray(entries.Where(IsWanted)) }.ToString(Formatting.None)
                )
            );

            // Copies the element so that its other attributes reach the index. Setting an
            // attribute to null removes it, so the code moves from languageCode to
            // languageCodeFull.
            var item = new XElement(language);
            item.SetAttributeValue("languageCode", null);
            item.SetAttributeValue("languageCodeFull", code);
            item.SetAttributeValue("file", path);
            list.Add(item);
        }
        yield return (
            "texts.xml",
            Encoding.UTF8.GetBytes(
                new XElement("Data", new XAttribute("type", "LocalizationTextFiles"), list).ToString()
            )
        );

        bool IsWanted(JToken text) =>
            beginnings is null
            || beginnings.Any(beginning => ((string)text["Key"]!).StartsWith(beginning, StringComparison.Ordinal));
    }

    /// <summary>
    /// Picks one language from a table that is grouped by key. For "de", the property "play": {
    /// "en": "Play", "de": "Spielen" } becomes { "Key": "play", "Value": "Spielen" }.
    /// </summary>
    private static IEnumerable<JToken> Column(string table, string language, Sources source) =>
        source
            .ReadJson<JObject>(table)
            .Properties()
            .Select(text => new JObject
            {
                ["Key"] = text.Name,
                ["Value"] = text.Value[language]
                    ?? throw new BuildMistake(table, $"'{text.Name}' is missing in '{language}'"),
            });
}
