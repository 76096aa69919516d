using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

// Turns drawings into the form that the game reads back in no time. The one argument names a list: "drawing|result" on each line.
// Mistakes are written the way compilers do it, so that the build shows them with their file and fails.
var failed = false;
foreach (var line in File.ReadLines(args[0]))
{
    var (source, result) = (line[..line.IndexOf('|')], line[(line.IndexOf('|') + 1)..]);
    try
    {
        Write(result, Convert(File.ReadAllText(source)));
    }
    catch (Exception problem)
    {
        var place = problem is XmlException { LineNumber: > 0 } xml ? $"{source}({xml.LineNumber},{xml.LinePosition})" : source;
        Console.Error.WriteLine($"{place}: error ART1: {problem.Message.ReplaceLineEndings(" ")}");
        failed = true;
    }
}
return failed ? 1 : 0;

static SKData Convert(string drawing)
{
    // The drawing library skips what it cannot find, and the piece would merely look odd.
    foreach (Match use in Regex.Matches(drawing, @"(?:url\(|href=[""'])#([^)""']+)"))
        if (!Regex.IsMatch(drawing, $@"\bid=[""']{Regex.Escape(use.Groups[1].Value)}[""']"))
            throw new InvalidDataException($"nothing here has the id '{use.Groups[1].Value}'");

    using var svg = new SKSvg();
    var picture = svg.FromSvg(drawing);
    if (picture is null || picture.CullRect.IsEmpty) throw new InvalidDataException("this is no drawing with a size");
    return picture.Serialize();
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
