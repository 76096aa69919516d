using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// Manages the current scene and the nodes that stay when it changes. A requested scene is loaded in the next frame.
/// The old scene is destroyed before any object of the new one exists.
/// </summary>
public sealed class Scenes
{
    private const string Folder = "scenes/";
    private readonly World _world;
    private string? _requestedScene;

    internal Scenes(World world)
    {
        _world = world;
        PersistentRoot = new Node("Kept", world);
        PersistentRoot.SetParent(world.Root);
        Root = CreateRoot("");
        Build = (name, root) => world.Assets.Load<Node>(Folder + name.ToLowerInvariant()).Copy(root);
    }

    /// <summary>Name of the current scene. While a new scene is being built, this is still the old name.</summary>
    public string Current { get; private set; } = "";

    /// <summary>
    /// Names of the scenes by number, for <see cref="Load(int)"/>. By default, these are the lines of scenes.txt beside
    /// the scenes' templates.
    /// </summary>
    public IReadOnlyList<string> Names
    {
        get => field ??= ReadNames();
        set;
    }

    /// <summary>Raised after a scene is complete and its first hooks have run.</summary>
    public event Action<string>? Loaded;

    internal Node Root { get; private set; }
    internal Node PersistentRoot { get; }

    /// <summary>
    /// Builds the content of a scene below its root, by default from the scene's template. Objects become active in the
    /// order in which they are built.
    /// </summary>
    public Action<string, Node> Build { get; set; }

    public void Load(int number) => Load(Names[number]);

    /// <summary>Requests a scene for the next frame. If there are several requests, the last one is used.</summary>
    public void Load(string name) => _requestedScene = name;

    internal void LoadRequestedScene()
    {
        if (_requestedScene is not { } name)
            return;
        _requestedScene = null;
        Root.Destroy();
        _world.Hooks.RemoveDestroyed();
        Root = CreateRoot(name);
        try
        {
            Build(name, Root);
        }
        catch (Exception problem)
        {
            _world.Log.Error(problem, $"scene '{name}'");
        }
        Current = name;
        _world.Log.Notify(Loaded, listener => listener(Current));
    }

    internal void DestroyAll()
    {
        Root.Destroy();
        PersistentRoot.Destroy();
    }

    private string[] ReadNames() =>
        Encoding
            .UTF8.GetString(_world.Assets.Load<byte[]>($"templates/{Folder}scenes.txt"))
            .Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    private Node CreateRoot(string name)
    {
        var root = new Node(name, _world);
        root.SetParent(_world.Root);
        root.Index = 0; // below the persistent nodes, which are drawn over every scene
        return root;
    }
}
