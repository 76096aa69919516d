namespace KivoChess.Engine;

/// <summary>
/// Reference to an asset, which is loaded when <see cref="Value"/> is first read. With a component type, the asset is a
/// template: <c>_header.Value.Copy(parent)</c>.
/// </summary>
public readonly record struct Asset<T>
    where T : class
{
    private readonly Bundle? _bundle;
    private readonly string? _path;
    private readonly T? _value;

    internal Asset(Bundle bundle, string path)
    {
        _bundle = bundle;
        _path = path;
    }

    /// <summary>Creates a reference to an object that exists already.</summary>
    public Asset(T given) => _value = given;

    public bool IsSet => _bundle is not null || _value is not null;

    public T Value =>
        _value ?? _bundle?.Load<T>(_path!) ?? throw new InvalidOperationException($"No {typeof(T).Name} is set here");

    /// <summary>
    /// Type of the asset, read from its file without loading the asset. If the file names no type, this is
    /// <typeparamref name="T"/>.
    /// </summary>
    public Type AssetType => _value?.GetType() ?? _bundle?.GetAssetType(typeof(T), _path!) ?? typeof(T);

    /// <summary>
    /// Removes the loaded asset from its bundle's cache. Copies of the asset stay, and <see cref="Value"/> loads it
    /// again.
    /// </summary>
    public void Release() => _bundle?.Release(typeof(T), _path!);

    public override string ToString() => _path ?? _value?.ToString() ?? "";
}
