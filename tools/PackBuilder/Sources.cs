namespace KivoChess.PackBuilder;

/// <summary>The folder of the assets, and the pictures made of it.</summary>
public sealed class Sources(string assets, KeptPictures pictures)
{
    public KeptPictures Pictures => pictures;

    public string PathOf(string file) => Path.GetFullPath(Path.Combine(assets, file));

    public string Text(string file) => File.ReadAllText(PathOf(file));
}
