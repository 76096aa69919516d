using System.Xml;
using SkiaSharp;

// Turns drawings into the form that the game reads back in no time. The one argument names a list: "drawing|result" on each line.
// Mistakes are written the way compilers do it, so that the build shows them with their file and fails.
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
        var place = problem is XmlException { LineNumber: > 0 } xml ? $"{source}({xml.LineNumber},{xml.LinePosition})" : source;
        Console.Error.WriteLine($"{place}: error ART1: {problem.Message.ReplaceLineEndings(" ")}");
        failed = true;
    }
}
return failed ? 1 : 0;

// Else each drawing would fail with the same puzzling message.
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

// Two builds may run at once: each writes a file of its own and moves it into place whole.
static void Write(string path, SKData data)
{
    Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    var draft = $"{path}.{Environment.ProcessId}";
    using (data)
    using (var file = File.Create(draft)) data.SaveTo(file);
    File.Move(draft, path, overwrite: true);
}
