using System.IO.Compression;

namespace KivoChess.Players;

/// <summary>
/// Creates a downloaded pack of an earlier version. It is valid, but its templates contain a name that this version
/// does not know.
/// </summary>
public static class OlderPack
{
    /// <summary>The unknown name, which the log reports.</summary>
    public const string Former = "former";

    public static void Make(string file, params string[] templates)
    {
        using var pack = ZipFile.Open(file, ZipArchiveMode.Update);
        foreach (var template in templates)
        {
            var entry = pack.GetEntry($"templates/{template}.xml")!;
            string text;
            using (var reader = new StreamReader(entry.Open()))
                text = reader.ReadToEnd();
            entry.Delete();
            using var writer = new StreamWriter(pack.CreateEntry(entry.FullName).Open());
            writer.Write(text.Replace("<Use ", $"<Use {Former}='.' ", StringComparison.Ordinal));
        }
    }
}
