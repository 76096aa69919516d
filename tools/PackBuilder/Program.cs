using System.Xml;
using KivoChess.PackBuilder;
using KivoChess.Service;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

// Makes all packs that the service offers: <folder of the assets> <folder for the packs> <folder for pictures that need not be drawn again>.
// Mistakes are written the way compilers do it, so that the build shows them with their file and fails.
if (args is not [var assets, var target, var kept])
{
    Console.Error.WriteLine("PackBuilder <assets> <target> <kept>");
    return 2;
}

var source = new Sources(assets, new(kept));
var packs = new List<Pack>();
try
{
    // Also those that go into no pack: else a mistake in them would wait for a player.
    foreach (var table in Directory.EnumerateFiles(assets, "*.json", new EnumerationOptions { RecurseSubdirectories = true })) source.ReadJson<JToken>(Path.GetFullPath(table));
    Directory.CreateDirectory(target);
    foreach (var (name, ending, content) in Bundles.All(source).Append(Balance.Package(source)).Concat(EventPackages.All(source)))
    {
        var pack = Pack.Create(name, ending, content);
        if (packs.Exists(other => other.Name == name)) throw new BuildMistake(assets, $"two packs have the name '{name}'");
        packs.Add(pack);
        var file = Path.Combine(target, name + ending);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }
}
catch (BuildMistake mistake)
{
    Console.Error.WriteLine(mistake.Message);
    return 1;
}
catch (XmlException mistake)
{
    Console.Error.WriteLine($"{new Uri(mistake.SourceUri!).LocalPath}({mistake.LineNumber},{mistake.LinePosition}): error PACK1: {mistake.Message.ReplaceLineEndings(" ")}");
    return 1;
}

// The list comes last: where it stands, the packs are whole.
packs.Sort((a, b) => string.CompareOrdinal(a.Name, b.Name));
File.WriteAllText(Path.Combine(target, PackList.FileName), JsonConvert.SerializeObject(packs, Newtonsoft.Json.Formatting.Indented));
source.Pictures.DeleteUnused();
return 0;
