using System.Xml.Linq;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.PackBuilder;

/// <summary>Reads files from the folder of the assets.</summary>
public sealed class Sources(string assets, PictureCache pictures)
{
    public PictureCache Pictures => pictures;

    public string GetPath(string file) => Path.GetFullPath(Path.Combine(assets, file));

    public string ReadText(string file) => File.ReadAllText(GetPath(file));

    /// <summary>Loads a file by its path, so that error messages can contain it.</summary>
    public XElement ReadXml(string file) =>
        XDocument.Load(GetPath(file), LoadOptions.SetBaseUri | LoadOptions.SetLineInfo).Root!;

    public T ReadJson<T>(string file)
    {
        try
        {
            // Parses the table first, because the serializer alone would accept one that ends too early. The settings
            // are needed to skip a comment at the start.
            var table = JToken.Parse(ReadText(file), new JsonLoadSettings());
            if (
                table.SelectTokens("$..*").FirstOrDefault(static entry => entry.Type == JTokenType.Undefined)
                is IJsonLineInfo gap
            )
                throw new BuildMistake(GetPath(file), "there is an extra comma", gap.LineNumber);
            return table.ToObject<T>()!;
        }
        catch (JsonReaderException mistake)
        {
            throw new BuildMistake(GetPath(file), mistake.Message, mistake.LineNumber);
        }
        catch (JsonSerializationException mistake)
        {
            throw new BuildMistake(GetPath(file), mistake.Message, mistake.LineNumber);
        }
    }
}
