/*
 * Turns the packed fonts of an assembly back into separate files during a build. Execute opens the
 * embedded resource, ReadIndex maps each file name to its place in it, and each requested file is
 * then cut out and written to its path. A missing font is logged and skipped, so one build reports
 * all missing names before the step fails.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>Build step: writes the font files from the resource of a font package's assembly.</summary>
public class UnpackFonts : Task
{
    private const string Resource = "!AvaloniaResources";

    [Required]
    public string Box { get; set; }

    [Required]
    public ITaskItem[] Files { get; set; }

    public override bool Execute()
    {
        // Loading from bytes keeps the assembly's file unlocked.
        var assembly = Assembly.Load(File.ReadAllBytes(Box));
        using (var stream = assembly.GetManifestResourceStream(Resource))
        using (var reader = new BinaryReader(stream ?? throw new InvalidDataException($"{Box} holds no {Resource}")))
        {
            var places = ReadIndex(reader);
            foreach (var file in Files.Select(item => item.ItemSpec))
            {
                var name = Path.GetFileName(file);
                if (!places.TryGetValue(name, out var place))
                {
                    Log.LogError($"{Box} holds no {name}");
                    continue;
                }
                Directory.CreateDirectory(Path.GetDirectoryName(file));
                stream.Position = place.Offset;
                File.WriteAllBytes(file, reader.ReadBytes(place.Size));
            }
        }
        return !Log.HasLoggedErrors;
    }

    /// <summary>The index is its length, a version and a count, then path, offset and size of each file; the files follow it.</summary>
    private static Dictionary<string, (long Offset, int Size)> ReadIndex(BinaryReader reader)
    {
        // The length leaves out its own four bytes. With a length of 100, the files start at 104,
        // and the offsets count from there.
        var start = reader.ReadInt32() + sizeof(int);
        reader.ReadInt32();
        // Folders are dropped from the keys, so of two entries with the same file name the later
        // one wins.
        var places = new Dictionary<string, (long, int)>();
        for (var count = reader.ReadInt32(); count > 0; count--)
            places[Path.GetFileName(reader.ReadString())] = (start + reader.ReadInt32(), reader.ReadInt32());
        return places;
    }
}
