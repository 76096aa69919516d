namespace KivoChess.Engine;

/// <summary>
/// A reference to an asset that loads when it is first read. With a component type it names a template:
/// <c>_header.Value.Copy(parent)</c>.
/// </summary>
public readonly record struct Asset<T> where T : class
{
    private readonly Bundle? _bundle;
    private readonly string? _path;
    private readonly T? _value;

    internal Asset(Bundle bundle, string path) => (_bundle, _path) = (bundle, path);

    /// <summary>A reference to something that is there already.</summary>
    public Asset(T given) => _value = given;

    public bool IsSet => _bundle is not null || _value is not null;

    public T Value => _value ?? _bundle?.Load<T>(_path!) ?? throw new InvalidOperationException($"No {typeof(T).Name} is set here");

    /// <summary>The asset's own type, told without loading it; <typeparamref name="T"/> where its file does not say.</summary>
    public Type AssetType => _value?.GetType() ?? _bundle?.GetAssetType(typeof(T), _path!) ?? typeof(T);

    /// <summary>Lets the loaded asset go; copies of it stay, and reading the reference loads it again.</summary>
    public void Release() => _bundle?.Release(typeof(T), _path!);

    public override string ToString() => _path ?? _value?.ToString() ?? "";
}
