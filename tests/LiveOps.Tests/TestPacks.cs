using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using KivoChess.Formats;
using Newtonsoft.Json.Linq;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Packs for the service in tests. Their levels can be won with one move, and their events can have a minimal screen.
/// </summary>
internal static class TestPacks
{
    /// <summary>
    /// A position in which the rook gives checkmate on the eighth row at once. A waiting move first does not change
    /// that.
    /// </summary>
    public const string MateInOne = "7k/8/6K1/8/8/8/8/R7 w - - 0 1";
    private const int Levels = 36;
    private const int LevelsOfStage = 9;
    private const int Sets = 12;

    /// <summary>Files with a list of windows and the template of <see cref="BareEventScreen"/>.</summary>
    public static readonly (string Path, string Text)[] MinimalScreen =
    [
        (
            "data/windows.xml",
            """<Data type="UiSceneSettingsLazy"><phone viewControllers="bare, widgets/live-ops/finish-popup"/></Data>"""
        ),
        (
            "templates/bare.xml",
            """
            <Template for="BareEventScreen">
              <Box name="Bare" active="false" anchors="fill fill">
                <BareEventScreen backButton="Back" infoButton="Info" playButton="Play"/><Canvas/><Group/><TouchGate enabled="false"/>
                <Image takesTouches="true" color="#E3EDF8"/>
                <Use template="widgets/white-button" name="Back" at="0 150"/><Use template="widgets/white-button" name="Info" at="0 80"/><Use template="widgets/main-button" name="Play"/>
              </Box>
            </Template>
            """
        ),
    ];

    private static int _folderCount;
    private static readonly Lazy<string> _withMates = new(() => CreateFolder(CreateLevelPacks().ToDictionary()));
    private static readonly Lazy<string> _withMinimalScreens = new(static () => CreateWithMinimalScreens());

    /// <summary>Folder with the real events, but with levels that can be won with one move.</summary>
    public static string WithMateInOneLevels => _withMates.Value;

    /// <summary>Same folder, but with <see cref="BareEventScreen"/> for all events.</summary>
    public static string WithMinimalScreens => _withMinimalScreens.Value;

    /// <summary>
    /// Creates another folder like <see cref="WithMinimalScreens"/>, so that the test can change its files.
    /// </summary>
    /// <param name="coast">Content of the resource pack of the postcard event, or null for the usual one.</param>
    public static string CreateWithMinimalScreens(byte[]? coast = null) =>
        CreateFolder(
            CreateLevelPacks()
                .Append(CreateMinimalPack("event-road"))
                .Append(coast is null ? CreateMinimalPack("event-coast") : new("event-coast", coast))
                .ToDictionary()
        );

    private static string Shipped => Path.Combine(AppContext.BaseDirectory, "packs");

    public static byte[] CreateLevelPack(params (string Name, string Text)[] resources) =>
        KpkPackageWriter.Pack(
            compress: true,
            [.. resources.Select(resource => (resource.Name, Encoding.UTF8.GetBytes(resource.Text)))]
        );

    /// <summary>Creates a folder that the service uses instead of its own program folder.</summary>
    /// <param name="changed">New content of packs, by their names.</param>
    public static string CreateFolder(IReadOnlyDictionary<string, byte[]> changed)
    {
        var home = Path.Combine(AppContext.BaseDirectory, "made-packs", $"{++_folderCount}");
        if (Directory.Exists(home))
            Directory.Delete(home, recursive: true); // left by an earlier run, because tests do not delete the folder
        var packs = Path.Combine(home, "packs");
        Copy(Shipped, packs);
        Copy(Path.Combine(AppContext.BaseDirectory, "assets", "data"), Path.Combine(home, "assets", "data"));

        var list = JArray.Parse(File.ReadAllText(Path.Combine(Shipped, "packs.json")));
        foreach (var pack in list.OfType<JObject>())
        {
            if (!changed.TryGetValue((string)pack["Name"]!, out var content))
                continue;
            pack["Length"] = content.Length;
            pack["Tag"] = Convert.ToHexStringLower(SHA256.HashData(content))[..32];
            pack["Crc"] = CrcCalculator.GetCrc(content);
            File.WriteAllBytes(Path.Combine(packs, $"{pack["Name"]}{pack["Ending"]}"), content);
        }
        File.WriteAllBytes(Path.Combine(packs, "packs.json"), Encoding.UTF8.GetBytes(list.ToString()));
        return home;
    }

    private static IEnumerable<KeyValuePair<string, byte[]>> CreateLevelPacks()
    {
        var sequence = new
        {
            Levels = Enumerable
                .Range(0, Levels)
                .Select(level => new
                {
                    S = level / LevelsOfStage,
                    D = level % 4,
                    Id = $"{level + 1}",
                }),
            Rewards = Enumerable
                .Range(1, Levels / LevelsOfStage)
                .Select(stage => new
                {
                    type = "award",
                    level = stage * LevelsOfStage,
                    value = stage,
                }),
        };
        var pack = CreateLevelPack([
            ("LiveOpsSequence", JObject.FromObject(sequence).ToString()),
            .. Enumerable.Range(1, Levels).Select(level => ($"{level}", $$"""{"fen":"{{MateInOne}}","level":8}""")),
        ]);
        return Enumerable.Range(1, Sets).Select(set => KeyValuePair.Create($"event-levels-{set}", pack));
    }

    /// <summary>Creates a resource pack with the minimal screen, but without one of its files.</summary>
    public static byte[] CreateMinimalPackWithout(string name, string path) => CreateMinimalPack(name, path).Value;

    private static KeyValuePair<string, byte[]> CreateMinimalPack(string name, string? without = null)
    {
        var bytes = new MemoryStream();
        bytes.Write(File.ReadAllBytes(Path.Combine(Shipped, name + ".zip")));
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Update, leaveOpen: true))
        {
            foreach (var (path, text) in MinimalScreen)
                Write(zip, path, text);
            if (without is not null)
                zip.GetEntry(without)!.Delete();
        }
        return new(name, bytes.ToArray());
    }

    private static void Write(ZipArchive zip, string path, string text)
    {
        zip.GetEntry(path)?.Delete();
        using var stream = zip.CreateEntry(path).Open();
        stream.Write(Encoding.UTF8.GetBytes(text));
    }

    /// <summary>Copies the files instead of linking them, because some systems do not allow links.</summary>
    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
