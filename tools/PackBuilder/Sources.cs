using System.Xml.Linq;
using Newtonsoft.Json;

namespace KivoChess.PackBuilder;

/// <summary>The folder of the assets, and the pictures made of it.</summary>
public sealed class Sources(string assets, KeptPictures pictures)
{
    public KeptPictures Pictures => pictures;

    public string PathOf(string file) => Path.GetFullPath(Path.Combine(assets, file));

    public string Text(string file) => File.ReadAllText(PathOf(file));

    /// <summary>Loaded by its path, which a mistake in it then names.</summary>
    public XElement Xml(string file) => XDocument.Load(PathOf(file)).Root!;

    public T Json<T>(string file)
    {
        try { return JsonConvert.DeserializeObject<T>(Text(file))!; }
        catch (JsonReaderException mistake) { throw new BuildMistake(PathOf(file), mistake.Message, mistake.LineNumber); }
    }
}
