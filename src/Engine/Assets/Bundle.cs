namespace KivoChess.Engine;

/// <summary>
/// A set of assets with the same folders as assets/: the game's own, or a downloaded one. Each asset is loaded once and
/// then shared. Downloaded bundles are not trusted: any fault in them throws, and they can use only a few of the game's
/// assets.
/// </summary>
public sealed partial class Bundle
{
    private const int MaxNesting = 16;
    private const string TemplatesFolder = "templates/";

    /// <summary>Folders of the game's own assets that templates of downloaded bundles can use too.</summary>
    private static readonly string[] _sharedFolders =
    [
        "art/",
        "icons/",
        "fonts/",
        "sounds/",
        TemplatesFolder + "widgets/",
    ];

    private sealed record Kind(
        string[] Endings,
        Func<string, byte[], object> Read,
        Func<string, byte[], object>? ReadDownloaded
    );

    /// <summary>
    /// File formats other than XML. A downloaded bundle may only contain formats with a reader that is safe for hostile
    /// files.
    /// </summary>
    private static readonly Dictionary<Type, Kind> _kinds = new()
    {
        [typeof(Picture)] = new(
            [".skp", ".png", ".jpg"],
            (name, file) => Picture.Load(name, file),
            ReadDownloadedPicture
        ),
        [typeof(Face)] = new([".ttf", ".otf"], (_, file) => new Face(file), (_, file) => new Face(file)),
        [typeof(SoundClip)] = new([".wav"], (_, file) => SoundClip.FromWav(file), null),
        [typeof(byte[])] = new([""], (_, file) => file, (_, file) => file),
    };

    private readonly World _world;
    private readonly IAssetFiles _files;
    private readonly Bundle? _app;
    private readonly Dictionary<string, object> _loaded = [];
    private readonly Dictionary<(Type, string), object> _standIns = [];
    private readonly Dictionary<string, TemplateHead> _heads = [];
    private int _openCount = 1;

    internal Bundle(World world, IAssetFiles files, Bundle? app)
    {
        _world = world;
        _files = files;
        _app = app;
    }

    internal static bool IsFileType(Type type) => _kinds.ContainsKey(type);

    internal World World => _world;
    internal bool IsTrusted => _app is null;
    internal Action? Closed { get; init; }

    /// <summary>Paths of all assets, as <see cref="Load"/> expects them.</summary>
    public IEnumerable<string> Names => _files.Names.Select(NameOf);

    /// <summary>Descriptions of all templates and data files, read from their first elements.</summary>
    public IEnumerable<TemplateHead> Heads => _files.Names.Where(IsXml).Select(GetHead);

    /// <inheritdoc cref="Assets.Load"/>
    public T Load<T>(string path)
        where T : class => (T)Load(typeof(T), path);

    /// <summary>Loads all assets of a type or of types derived from it, in the bundle's order.</summary>
    public IEnumerable<T> All<T>()
        where T : class =>
        _files.Names.Where(file => HasAssetOfType(file, typeof(T))).Select(file => Load<T>(NameOf(file)));

    public T? First<T>()
        where T : class => All<T>().FirstOrDefault();

    /// <summary>
    /// Loads all assets, so that one that this version of the game cannot use throws now, and not when the player opens
    /// a screen.
    /// </summary>
    public void LoadAll()
    {
        foreach (var head in Heads)
            Load(head.IsTree ? typeof(Node) : typeof(object), head.Name);
        foreach (var _ in All<Picture>()) { }
    }

    /// <summary>
    /// Undoes one call of <see cref="Assets.Open(string)"/>. After as many calls, the bundle is closed and its loaded
    /// assets are destroyed, unless <paramref name="keepLoaded"/> is true.
    /// </summary>
    public void Close(bool keepLoaded)
    {
        if (IsTrusted || _openCount == 0 || --_openCount > 0)
            return;
        Closed?.Invoke();
        if (keepLoaded)
            return;
        foreach (var asset in _loaded.Values)
            if (asset is Template template)
                template.Root.Destroy();
            else
                (asset as IDisposable)?.Dispose();
        _loaded.Clear();
    }

    /// <summary>Reads all files of the bundle and throws if one is damaged. Creates no objects from them.</summary>
    internal void CheckFiles()
    {
        if (_files.Names.Count == 0)
            throw new AssetException("The bundle is empty");
        foreach (var file in _files.Names)
        {
            var content = Content(file);
            if (IsXml(file))
                Element.Read(file, content);
        }
    }

    internal Bundle AddReference()
    {
        _openCount++;
        return this;
    }

    public object Load(Type type, string path)
    {
        if (_standIns.TryGetValue((type, path), out var standIn))
            return standIn;
        try
        {
            return Find(type, path);
        }
        catch (AssetException problem) when (IsTrusted)
        {
            _world.Log.Error(problem.Message);
            return _standIns[(type, path)] = StandIns.For(type, path, this)
                ?? throw new AssetException($"'{path}' cannot be loaded, and no stand-in can be created", problem);
        }
    }

    /// <summary>Returns the asset, or throws an exception that says what is wrong.</summary>
    internal object Find(Type type, string path)
    {
        var (owner, file) = Locate(type, path) ?? throw new AssetException($"there is no {type.Name} '{path}'");
        return owner.Get(type, file);
    }

    internal Template FindTemplate(string path)
    {
        var (owner, file) = Locate(typeof(Node), path) ?? throw new AssetException($"there is no template '{path}'");
        owner.Get(typeof(Node), file);
        return (Template)owner._loaded[file];
    }

    internal bool Has(Type type, string path) => Locate(type, path) is not null;

    internal Type? GetAssetType(Type type, string path) =>
        Locate(type, path) is var (owner, file) && IsXml(file) ? owner.GetHead(file).For : null;

    internal void Release(Type type, string path)
    {
        _standIns.Remove((type, path));
        if (Locate(type, path) is var (owner, file))
            owner._loaded.Remove(file);
    }

    /// <summary>
    /// Logs a fault in the game's own assets and continues. For a fault in a downloaded bundle, throws, so that all of
    /// it is refused.
    /// </summary>
    internal void ReportProblem(string problem)
    {
        if (!IsTrusted)
            throw new AssetException(problem);
        _world.Log.Error(problem);
    }

    private (Bundle Owner, string File)? Locate(Type type, string path)
    {
        string[] endings = [".xml"];
        if (Values.IsPartOfTree(type))
            path = path.StartsWith(TemplatesFolder, StringComparison.Ordinal) ? path : TemplatesFolder + path;
        else if (_kinds.TryGetValue(type, out var kind))
            endings = kind.Endings;
        // Searches the bundle with all extensions first, and then the game. Otherwise a picture of the game could
        // replace the bundle's picture with the same name.
        foreach (var ending in endings)
            if (_files.Has(path + ending))
                return (this, path + ending);
        if (_app is null || !_sharedFolders.Any(folder => path.StartsWith(folder, StringComparison.Ordinal)))
            return null;
        foreach (var ending in endings)
            if (_app._files.Has(path + ending))
                return (_app, path + ending);
        return null;
    }

    private object Get(Type type, string file)
    {
        if (!_loaded.TryGetValue(file, out var asset))
            _loaded[file] = asset = Read(type, file);
        var wanted =
            asset is Template template && !type.IsInstanceOfType(template.Root)
                ? template.Root.Components.FirstOrDefault(type.IsInstanceOfType)
                : (asset as Template)?.Root ?? asset;
        return type.IsInstanceOfType(wanted)
            ? wanted
            : throw new AssetException($"{file}: there is no {type.Name} at its top");
    }

    private object Read(Type type, string file)
    {
        var reading = _world.Assets.FilesBeingRead;
        if (reading.Contains((this, file)))
            throw new AssetException($"{file} uses itself");
        if (reading.Count >= MaxNesting)
            throw new AssetException($"{file}: more than {MaxNesting} files use each other in a row");
        reading.Add((this, file));
        try
        {
            var content = Content(file);
            if (_kinds.TryGetValue(type, out var kind))
                return (IsTrusted ? kind.Read : kind.ReadDownloaded)?.Invoke(NameOf(file), content)
                    ?? throw new AssetException($"{file}: downloaded bundles may not contain a {type.Name}");
            var top = Element.Read(file, content);
            return top.Name switch
            {
                "Template" => new TemplateReader(this, file, content.Length).Read(top),
                "Data" => new FieldReader(this, file).ReadData(top),
                _ => throw new AssetException(file, top.Line, $"expected <Template> or <Data>, not <{top.Name}>"),
            };
        }
        catch (InvalidDataException problem)
        {
            throw new AssetException($"{file}: {problem.Message}", problem);
        }
        finally
        {
            reading.RemoveAt(reading.Count - 1);
        }
    }

    private byte[] Content(string file)
    {
        try
        {
            return _files.Read(file);
        }
        catch (Exception problem) when (problem is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            throw new AssetException($"{file}: {problem.Message}", problem);
        }
    }

    private static Picture ReadDownloadedPicture(string name, byte[] file)
    {
        var picture = Picture.FromImage(file);
        picture.Name = name;
        return picture;
    }

    private TemplateHead GetHead(string file)
    {
        if (_heads.TryGetValue(file, out var head))
            return head;
        try
        {
            head = TemplateHead.FromElement(NameOf(file), Element.Read(file, Content(file), headOnly: true));
        }
        catch (AssetException problem)
        {
            ReportProblem(problem.Message);
            // An entry without details, so that the other files can still be listed.
            head = new(NameOf(file), null, null, null);
        }
        return _heads[file] = head;
    }

    private bool HasAssetOfType(string file, Type type) =>
        _kinds.TryGetValue(type, out var kind)
            ? kind.Endings.Any(ending => ending.Length > 0 && file.EndsWith(ending, StringComparison.Ordinal))
            : IsXml(file) && GetHead(file).IsOfType(type);

    private static bool IsXml(string file) => file.EndsWith(".xml", StringComparison.Ordinal);

    private static string NameOf(string file)
    {
        if (file.StartsWith(TemplatesFolder, StringComparison.Ordinal))
            file = file[TemplatesFolder.Length..];
        var dot = file.LastIndexOf('.');
        return dot > file.LastIndexOf('/') ? file[..dot] : file;
    }
}
