using System.Xml;
using KivoChess.PackBuilder;
using KivoChess.Service;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

// Creates all packs that the service offers. Arguments: the folder of the assets, the folder for the packs, and a
// folder for cached pictures. Errors are printed in the format of a compiler, so that the build fails and shows the
// file.
if (args is not [var assets, var target, var kept])
{
    Console.Error.WriteLine("PackBuilder <assets> <target> <kept>");
    return 2;
}

var source = new Sources(assets, new(kept));
var packs = new List<Pack>();
try
{
    // Checks all tables, also those that belong to no pack, because players would otherwise be the first to find their
    // mistakes.
    foreach (
        var table in Directory.EnumerateFiles(assets, "*.json", new EnumerationOptions { RecurseSubdirectories = true })
    )
        source.ReadJson<JToken>(Path.GetFullPath(table));
    Directory.CreateDirectory(target);
    foreach (
        var (name, ending, content) in Bundles
            .All(source)
            .Append(Balance.Package(source))
            .Concat(EventPackages.All(source))
    )
    {
        var pack = Pack.Create(name, ending, content);
        if (packs.Exists(other => other.Name == name))
            throw new BuildMistake(assets, $"two packs have the name '{name}'");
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
    Console.Error.WriteLine(
        $"{new Uri(mistake.SourceUri!).LocalPath}({mistake.LineNumber},{mistake.LinePosition}): error PACK1: "
            + $"{mistake.Message.ReplaceLineEndings(" ")}"
    );
    return 1;
}

// The list is written last, so that its existence means that all packs are complete.
packs.Sort((a, b) => string.CompareOrdinal(a.Name, b.Name));
File.WriteAllText(
    Path.Combine(target, PackList.FileName),
    JsonConvert.SerializeObject(packs, Newtonsoft.Json.Formatting.Indented)
);
source.Pictures.DeleteUnused();
return 0;
