namespace KivoChess.Service;

/// <summary>Where the build leaves packs: files below one folder beside the program, and a list of them all.</summary>
internal static class PackList
{
    public const string Folder = "packs", FileName = "packs.json";
}
