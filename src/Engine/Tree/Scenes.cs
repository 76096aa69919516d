using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// The one scene that is loaded, and the nodes that outlive it. Loading only asks: the old scene runs on until the next
/// frame, where it is destroyed with all its hooks before anything of the new one exists.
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

    /// <summary>The name of the scene that is loaded. While a new one is being built, still that of the old.</summary>
    public string Current { get; private set; } = "";

    /// <summary>Scenes by number, as <see cref="Load(int)"/> takes them; unless set, the lines of scenes.txt beside the scenes' templates.</summary>
    public IReadOnlyList<string> Names { get => field ??= ReadNames(); set; }

    /// <summary>Raised with the scene's name when it is complete and its first hooks have run.</summary>
    public event Action<string>? Loaded;

    internal Node Root { get; private set; }
    internal Node PersistentRoot { get; }

    /// <summary>Builds the content of a scene below its root, by default from its template. The first thing it builds wakes first.</summary>
    public Action<string, Node> Build { get; set; }

    public void Load(int number) => Load(Names[number]);

    /// <summary>Asks for a scene; of several requests the last one counts.</summary>
    public void Load(string name) => _requestedScene = name;

    internal void LoadRequestedScene()
    {
        if (_requestedScene is not { } name) return;
        _requestedScene = null;
        Root.Destroy();
        _world.Hooks.RemoveDestroyed();
        Root = CreateRoot(name);
        try { Build(name, Root); }
        catch (Exception problem) { _world.Log.Error(problem, $"scene '{name}'"); }
        Current = name;
        _world.Log.Notify(Loaded, listener => listener(Current));
    }

    internal void DestroyAll()
    {
        Root.Destroy();
        PersistentRoot.Destroy();
    }

    private string[] ReadNames() => Encoding.UTF8.GetString(_world.Assets.Load<byte[]>($"templates/{Folder}scenes.txt"))
        .Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    private Node CreateRoot(string name)
    {
        var root = new Node(name, _world);
        root.SetParent(_world.Root);
        root.Index = 0;     // kept nodes stay above every scene
        return root;
    }
}
