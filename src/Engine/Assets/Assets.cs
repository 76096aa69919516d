using System.Security.Cryptography;

namespace KivoChess.Engine;

/// <summary>What the game reads at run time: the files that ship with it, and bundles that were downloaded.</summary>
public sealed class Assets
{
    private readonly World _world;
    private readonly Dictionary<string, Bundle> _openBundles = [];

    internal Assets(World world, string folder)
    {
        _world = world;
        Shipped = new(world, new FolderFiles(folder), app: null);
        Task.Run(() => WarmUp(folder));
    }

    /// <summary>The game's own assets.</summary>
    public Bundle Shipped { get; }

    /// <summary>
    /// A template, picture or data asset of the game, by its path without ending: "icons/back", "data/levels"; for templates
    /// below templates/, as in "widgets/row". A component type gives the component on the template's root, ready to be copied.
    /// A broken or missing one costs a line in the log, and a stand-in comes back.
    /// </summary>
    public T Load<T>(string path) where T : class => Shipped.Load<T>(path);

    /// <summary>Opens a downloaded bundle. While it is open, opening it again gives the same one, and each call needs its <see cref="Bundle.Close"/>.</summary>
    /// <exception cref="AssetException">The file is missing, damaged, or breaks a rule for downloaded bundles.</exception>
    public Bundle Open(string path)
    {
        path = Path.GetFullPath(path);
        if (_openBundles.TryGetValue(path, out var known)) return known.CountOpening();
        try { return Open(path, File.ReadAllBytes(path)); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            throw new AssetException($"The bundle cannot be read: {problem.Message}", problem);
        }
    }

    /// <inheritdoc cref="Open(string)"/>
    public Bundle Open(byte[] content)
    {
        var key = Convert.ToHexString(SHA256.HashData(content));
        return _openBundles.TryGetValue(key, out var known) ? known.CountOpening() : Open(key, content);
    }

    /// <summary>Opens a downloaded bundle and reads it to its end, building nothing. Callable from any thread.</summary>
    /// <exception cref="AssetException">The game could not use it, or not all of it.</exception>
    public void Check(byte[] content) => new Bundle(_world, new ZipFiles(content), Shipped).ReadAll();

    /// <summary>The files that are being read just now, each because the one before it needs it.</summary>
    internal List<(Bundle Bundle, string File)> FilesBeingRead { get; } = [];

    /// <summary>Half of what the first template and the first text of a run cost is loading code. Another thread can do that while this one opens the window.</summary>
    private static void WarmUp(string folder)
    {
        Element.Read("", "<Template>\n  <Node at=\"0 0\"/>\n</Template>"u8.ToArray());
        foreach (var usual in (Type[])[typeof(Image), typeof(Label), typeof(Stack), typeof(SizeHint), typeof(SafeArea), typeof(Gradient), typeof(Button)]) Fields.Of(usual);
        Types.Find(nameof(Image), typeof(Component));
        new ShapedText().Shape("A", new() { Faces = [new(File.ReadAllBytes(Path.Combine(folder, "fonts/Inter-Regular.ttf")))] });
    }

    private Bundle Open(string key, byte[] content)
    {
        var bundle = new Bundle(_world, new ZipFiles(content), Shipped) { Closed = () => _openBundles.Remove(key) };
        return _openBundles[key] = bundle;
    }
}
