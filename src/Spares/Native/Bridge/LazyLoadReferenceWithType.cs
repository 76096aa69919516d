using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>A reference to an asset whose name and type are known before it is loaded.</summary>
public sealed class LazyLoadReferenceWithType
{
    [Authored]
    private string _typeStr = "";

    [Authored]
    private string _name = "";

    [Authored]
    private Asset<object> _object;
    private Type? _type;

    public object Asset => _object.Value;
    public bool IsSet => _object.IsSet;
    public string Name => _name;

    /// <summary>Returns the type of the asset, or null if there is no such type.</summary>
    public Type? GetObjectType() => _type ??= Type.GetType(_typeStr);

    public T? GetAsset<T>()
        where T : class => IsSet ? Asset as T : null;
}
