using System.Xml.Linq;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.PackBuilder;

/// <summary>The folder of the assets, and the pictures made of it.</summary>
public sealed class Sources(string assets, KeptPictures pictures)
{
    public KeptPictures Pictures => pictures;

    public string PathOf(string file) => Path.GetFullPath(Path.Combine(assets, file));

    public string Text(string file) => File.ReadAllText(PathOf(file));

    /// <summary>Loaded by its path, which a mistake in it then names.</summary>
    public XElement Xml(string file) => XDocument.Load(PathOf(file), LoadOptions.SetBaseUri | LoadOptions.SetLineInfo).Root!;

    public T Json<T>(string file)
    {
        try
        {
            // The serializer alone would take a table that ends too early. Only with settings may a comment come first.
            var table = JToken.Parse(Text(file), new JsonLoadSettings());
            if (table.SelectTokens("$..*").FirstOrDefault(static entry => entry.Type == JTokenType.Undefined) is IJsonLineInfo gap)
                throw new BuildMistake(PathOf(file), "there is a comma too many", gap.LineNumber);
            return table.ToObject<T>()!;
        }
        catch (JsonReaderException mistake) { throw new BuildMistake(PathOf(file), mistake.Message, mistake.LineNumber); }
        catch (JsonSerializationException mistake) { throw new BuildMistake(PathOf(file), mistake.Message, mistake.LineNumber); }
    }
}
