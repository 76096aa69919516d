using System.Xml;
using SkiaSharp;

// Converts drawings to a format that the game can read very fast. The only argument is a file with one line
// "drawing|result" for each of them. Errors are printed in the format of a compiler, so that the build fails and shows
// the file.
if (MissingLibrary() is { } missing)
{
    Console.Error.WriteLine($"ArtBuilder: error ART2: the drawing library cannot be loaded. {missing}");
    return 1;
}
var failed = false;
foreach (var line in File.ReadLines(args[0]))
{
    var (source, result) = (line[..line.IndexOf('|')], line[(line.IndexOf('|') + 1)..]);
    try
    {
        Write(result, Drawing.Read(File.ReadAllText(source)).Serialize());
    }
    catch (Exception problem)
    {
        var place = problem is XmlException { LineNumber: > 0 } xml
            ? $"{source}({xml.LineNumber},{xml.LinePosition})"
            : source;
        Console.Error.WriteLine($"{place}: error ART1: {problem.Message.ReplaceLineEndings(" ")}");
        failed = true;
    }
}
return failed ? 1 : 0;

// Checked first, because every drawing would otherwise fail with the same unclear message.
static string? MissingLibrary()
{
    try
    {
        using var recorder = new SKPictureRecorder();
        return null;
    }
    catch (Exception problem) when (problem is TypeInitializationException or DllNotFoundException)
    {
        return problem.GetBaseException().Message.Split(". ")[0];
    }
}

// Another build may run at the same time. Each one therefore writes a temporary file and renames it when it is
// complete.
static void Write(string path, SKData data)
{
    Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    var draft = $"{path}.{Environment.ProcessId}";
    using (data)
    using (var file = File.Create(draft))
        data.SaveTo(file);
    File.Move(draft, path, overwrite: true);
}
