using System.Security.Cryptography;

namespace KivoChess.Engine;

/// <summary>Loads the files that the game reads while it runs: its own assets, and downloaded bundles.</summary>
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
    /// Returns one of the game's templates, pictures or data files by its path without extension, such as "icons/back"
    /// or "data/levels". For a template, the path starts below templates/, as in "widgets/row". If <typeparamref
    /// name="T"/> is a component, returns this component of the template's root node, ready to be copied. If the asset
    /// is broken or missing, logs an error and returns a stand-in.
    /// </summary>
    public T Load<T>(string path)
        where T : class => Shipped.Load<T>(path);

    /// <summary>
    /// Opens a downloaded bundle, or returns it if it is open already. Each call needs its own <see
    /// cref="Bundle.Close"/>.
    /// </summary>
    /// <exception cref="AssetException">
    /// The file is missing or damaged, or breaks a rule for downloaded bundles.
    /// </exception>
    public Bundle Open(string path)
    {
        path = Path.GetFullPath(path);
        if (_openBundles.TryGetValue(path, out var known))
            return known.AddReference();
        try
        {
            return Open(path, File.ReadAllBytes(path));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            throw new AssetException($"The bundle cannot be read: {problem.Message}", problem);
        }
    }

    /// <inheritdoc cref="Open(string)"/>
    public Bundle Open(byte[] content)
    {
        var key = Convert.ToHexString(SHA256.HashData(content));
        return _openBundles.TryGetValue(key, out var known) ? known.AddReference() : Open(key, content);
    }

    /// <summary>
    /// Reads all files of a downloaded bundle and throws if one is damaged. Creates no objects from them. Callable from
    /// any thread.
    /// </summary>
    /// <exception cref="AssetException">The game could not use the bundle, or not all of it.</exception>
    public void Check(byte[] content) => new Bundle(_world, new ZipFiles(content), Shipped).CheckFiles();

    /// <summary>
    /// Files that are being read now. Each one, except the first, is read because the file before it uses it.
    /// </summary>
    internal List<(Bundle Bundle, string File)> FilesBeingRead { get; } = [];

    /// <summary>
    /// Loads the code for templates and texts on another thread while the main thread opens the window. Otherwise the
    /// first template and the first text of a run would take twice as long.
    /// </summary>
    private static void WarmUp(string folder)
    {
        Element.Read("", "<Template>\n  <Node at=\"0 0\"/>\n</Template>"u8.ToArray());
        foreach (
            var usual in (Type[])
                [
                    typeof(Image),
                    typeof(Label),
                    typeof(Stack),
                    typeof(SizeHint),
                    typeof(SafeArea),
                    typeof(Gradient),
                    typeof(Button),
                ]
        )
            Fields.Of(usual);
        Types.Find(nameof(Image), typeof(Component));
        new ShapedText().Shape(
            "A",
            new() { Faces = [new(File.ReadAllBytes(Path.Combine(folder, "fonts/Inter-Regular.ttf")))] }
        );
    }

    private Bundle Open(string key, byte[] content)
    {
        var bundle = new Bundle(_world, new ZipFiles(content), Shipped) { Closed = () => _openBundles.Remove(key) };
        return _openBundles[key] = bundle;
    }
}
