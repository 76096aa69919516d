using System.IO.Compression;

namespace KivoChess.Players;

/// <summary>A downloaded pack as an older game has kept it: whole, and with something in its templates that this game no longer knows.</summary>
public static class OlderPack
{
    /// <summary>What the log complains about.</summary>
    public const string Former = "former";

    public static void Make(string file, params string[] templates)
    {
        using var pack = ZipFile.Open(file, ZipArchiveMode.Update);
        foreach (var template in templates)
        {
            var entry = pack.GetEntry($"templates/{template}.xml")!;
            string text;
            using (var reader = new StreamReader(entry.Open())) text = reader.ReadToEnd();
            entry.Delete();
            using var writer = new StreamWriter(pack.CreateEntry(entry.FullName).Open());
            writer.Write(text.Replace("<Use ", $"<Use {Former}='.' ", StringComparison.Ordinal));
        }
    }
}
