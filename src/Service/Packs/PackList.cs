namespace KivoChess.Service;

/// <summary>Where the build puts the packs: in a folder next to the program, with a file that lists them.</summary>
internal static class PackList
{
    public const string Folder = "packs";
    public const string FileName = "packs.json";
}
