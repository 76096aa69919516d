using KivoChess.Formats;
using Newtonsoft.Json;

// Packs a folder into one package file, with the contents that its manifest lists.
if (args is not ["-i", var source, "-o", var target, "-c", var manifest])
{
    Console.WriteLine("kpkpacker -i <content folder> -o <output folder> -c <manifest>");
    return 2;
}

try
{
    var content = JsonConvert.DeserializeObject<KpkContentData>(File.ReadAllText(manifest))
        ?? throw new InvalidDataException("The manifest is empty.");
    Directory.CreateDirectory(target);
    File.WriteAllBytes(Path.Combine(target, content.PackageName + ".kpk"), KpkPackageWriter.Pack(source, content));
    return 0;
}
catch (Exception problem)
{
    Console.WriteLine(problem.Message);
    return 1;
}
