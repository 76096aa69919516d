/*
 * Turns the lists of packs into zip files in memory. `All` loads the lists in a fixed order and
 * passes each element to `CreatePacks`, which selects files and yields one or more packs, with
 * `Zip` creating their bytes. The work happens while the result is enumerated, so a mistake in a
 * list is thrown then, not when `All` is called. Files and entries are sorted by ordinal value, so
 * the order does not depend on the file system or the language of the computer.
 */
using System.IO.Compression;
using System.IO.Enumeration;
using System.Xml;
using System.Xml.Linq;

namespace KivoChess.PackBuilder;

/// <summary>
/// Creates bundles that the game opens like its own assets. Each packs.xml file below packs/ lists some of them: its
/// `Bundle` elements create a bundle from a folder, and its `Pictures` elements create one for each drawing.
/// </summary>
internal static class Bundles
{
    private const string ListName = "packs.xml";
    private const string Extension = ".zip";

    /// <summary>The earliest date that a zip file can contain.</summary>
    private static readonly DateTimeOffset _fixedTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Hidden files are left out, because macOS and Windows save the settings of their file managers in them.
    /// </summary>
    private static readonly EnumerationOptions _allVisibleFiles = new() { RecurseSubdirectories = true };

    public static IEnumerable<(string Name, string Ending, byte[] Content)> All(Sources source) =>
        from list in Directory
            .GetFiles(source.GetPath("packs"), ListName, _allVisibleFiles)
            .Order(StringComparer.Ordinal)
        from bundle in XDocument.Load(list, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!.Elements()
        from made in CreatePacks(bundle, Path.GetDirectoryName(list)!, list, source)
        select (made.Name, Extension, made.Content);

    /// <summary>
    /// Paths in an element are relative to `here`, the folder of its list. Problems are reported
    /// with the line of the element.
    /// </summary>
    private static IEnumerable<(string Name, byte[] Content)> CreatePacks(
        XElement bundle,
        string here,
        string list,
        Sources source
    )
    {
        var name = GetAttribute(bundle, "name") ?? throw Wrong("a pack needs a name");
        // Without a `folder` attribute this is the folder of the list itself, which contains at
        // least the list. A bundle that has only texts therefore passes the check for matching
        // files below.
        var files = Directory.Exists(Folder())
            ? Directory.GetFiles(Folder(), "*", _allVisibleFiles)
            : throw Wrong("the folder does not exist");
        Array.Sort(files, StringComparer.Ordinal);
        // The pattern is compared with the name of the file only, ignoring case, so "*.svg" also
        // finds drawings in subfolders.
        if (GetAttribute(bundle, "files") is { } wanted)
            files = Array.FindAll(files, file =>
                FileSystemName.MatchesSimpleExpression(wanted, Path.GetFileName(file))
            );
        if (files.Length == 0)
            throw Wrong("no file has a matching name");
        switch (bundle.Name.LocalName)
        {
            case "Bundle":
                // Files are added only if a folder is named, otherwise the bundle contains just
                // its texts. The first `Scale` element that matches a file decides its scale, then
                // the `scale` of the bundle, then 2.
                var content = GetAttribute(bundle, "folder") is null
                    ? []
                    : files.Select(file => Entry(file, ScaleOf(file)));
                yield return (
                    name,
                    Zip(
                        content.Concat(
                            bundle.Elements("Texts").SelectMany(texts => TextTables.Create(texts, here, source))
                        )
                    )
                );
                break;
            case "Pictures":
                // Each file becomes a pack of its own: the name "piece-*" and the file king.svg
                // give "piece-king". If several files match, the name needs the star to keep the
                // packs apart.
                foreach (var file in files)
                    yield return (
                        name.Replace("*", Path.GetFileNameWithoutExtension(file), StringComparison.Ordinal),
                        Zip([("picture.png", source.Pictures.PngOfWidth(file, Number(bundle, "width")))])
                    );
                break;
            default:
                throw Wrong($"'{bundle.Name}' is not a type of pack");
        }

        string Folder() => Path.GetFullPath(Path.Combine(here, GetAttribute(bundle, "folder") ?? ""));

        // Returns the exception instead of throwing it, so that it can be used in `throw`
        // expressions after `??` and `?:`.
        BuildMistake Wrong(string problem) => new(list, problem, ((IXmlLineInfo)bundle).LineNumber);

        // Blurred scenery needs fewer pixels than drawings with sharp edges.
        int ScaleOf(string file) =>
            bundle
                .Elements("Scale")
                .Where(part =>
                    GetAttribute(part, "files")!
                        .Split(' ')
                        .Any(pattern =>
                            FileSystemName.MatchesSimpleExpression(pattern, Path.GetFileNameWithoutExtension(file))
                        )
                )
                .Select(part => Number(part, "is"))
                .FirstOrDefault(Number(bundle, "scale", usual: 2));

        (string, byte[]) Entry(string file, int scale)
        {
            // Entries use forward slashes on every system. A drawing is stored as a picture, so
            // small\tree.svg becomes small/tree.png, while other files keep their name and
            // content.
            var path = Path.GetRelativePath(Folder(), file).Replace('\\', '/');
            return file.EndsWith(".svg", StringComparison.Ordinal)
                ? (Path.ChangeExtension(path, ".png"), source.Pictures.Png(file, scale))
                : (path, File.ReadAllBytes(file));
        }

        // A `usual` of 0 means that the attribute is required. A value that is present must be a
        // whole number above 0, so "0" and "2.5" are mistakes even if there is a usual value.
        int Number(XElement element, string attribute, int usual = 0) =>
            GetAttribute(element, attribute) is not { } text
                ? usual > 0
                    ? usual
                    : throw Wrong($"{attribute} is missing")
                : int.TryParse(text, out var number) && number > 0
                    ? number
                    : throw Wrong($"{attribute} should be a number above 0, not '{text}'");
    }

    /// <summary>Creates a zip file. The same content always gives the same bytes, because the date is fixed.</summary>
    private static byte[] Zip(IEnumerable<(string Path, byte[] Content)> files)
    {
        var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so the bytes may only be taken
        // after this block. `ToArray` still works on the stream, which the archive has closed by
        // then.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (path, content) in files.OrderBy(file => file.Path, StringComparer.Ordinal))
            {
                // PNG files are already compressed.
                var entry = zip.CreateEntry(
                    path,
                    path.EndsWith(".png", StringComparison.Ordinal)
                        ? CompressionLevel.NoCompression
                        : CompressionLevel.SmallestSize
                );
                // Must be set before the entry is opened, because the header is written with the
                // content and cannot be changed afterwards.
                entry.LastWriteTime = _fixedTime;
                using var stream = entry.Open();
                stream.Write(content);
            }
        return bytes.ToArray();
    }

    private static string? GetAttribute(XElement element, string attribute) => (string?)element.Attribute(attribute);
}
