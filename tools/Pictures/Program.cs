/*
 * Parses the arguments, then runs one Showcase for each device and asks it for a shot of each
 * wanted template. A shot is saved and collected unless the same template already gave an
 * identical picture, and at the end ContactSheet joins the thumbnails of the collected shots. The
 * exit code is 0 after drawing or for --help, and 2 for arguments that are not understood.
 */
using KivoChess.Engine;
using KivoChess.Pictures;

// Draws the templates of the screens for each device, as PNG files and on one sheet.
var usage = $"""
    dotnet run --project tools/Pictures -- [--language CODE] [--dark] [--to DIR] [NAME...]
      --language CODE  unless said, en; right-to-left languages mirror the windows
      --dark           in the colours of the night
      --to DIR         unless said, artifacts/pictures
      NAME             only templates whose path contains one of these
    """;
var (language, dark, folder, wanted) = ("en", false, Path.Combine("artifacts", "pictures"), new List<string>());
// An option with a value moves i past that value. A final --to without one fails the length check,
// begins with a dash and therefore ends at the usage text.
for (var i = 0; i < args.Length; i++)
{
    if (args[i] == "--dark")
        dark = true;
    else if (args[i] == "--language" && i + 1 < args.Length)
        language = args[++i];
    else if (args[i] == "--to" && i + 1 < args.Length)
        folder = args[++i];
    else if (!args[i].StartsWith('-'))
        wanted.Add(args[i]);
    else
    {
        Console.WriteLine(usage);
        return args[i] == "--help" ? 0 : 2;
    }
}

Console.SetError(TextWriter.Null); // hides the log, because `Showcase` prints each error in one line
(string Name, DeviceProfile Profile, Orientation Held)[] devices =
[
    ("phone", DeviceProfile.Phone, Orientation.Portrait),
    ("phone-short", DeviceProfile.PhoneShort, Orientation.Portrait),
    ("tablet-portrait", DeviceProfile.Tablet, Orientation.Portrait),
    ("tablet-landscape", DeviceProfile.Tablet, Orientation.Landscape),
];
List<Shot> shots = [];
foreach (var (name, profile, held) in devices)
{
    // Disposed at the end of each round, so the world and temporary folder of one device are gone
    // before the next starts.
    using var stage = new Showcase(profile, held, language, dark);
    foreach (var template in stage.Templates.Where(path => wanted.Count == 0 || wanted.Exists(path.Contains)))
    {
        if (stage.Show(template, name) is not { } shot)
            continue;
        // The first device in the list wins, so the order of the devices decides which name the
        // file gets.
        if (shots.Exists(other => other.Template == template && other.Png.AsSpan().SequenceEqual(shot.Png)))
            continue; // looks the same as on another device
        shots.Add(shot);
        // Template names can contain slashes, so the file may belong in a subfolder.
        var file = Path.Combine(folder, $"{template}.{name}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, shot.Png);
    }
}
var sheet = Path.Combine(folder, "all.png");
File.WriteAllBytes(sheet, ContactSheet.Create([.. shots.OrderBy(shot => shot.Template, StringComparer.Ordinal)]));
Console.WriteLine($"{shots.Count} pictures, all of them in {sheet}");
return 0;
