namespace KivoChess.Engine;

/// <summary>
/// Describes a template or data file by the attributes of its first element. With these values a file can be chosen,
/// for example for phones, without loading it.
/// </summary>
public sealed record TemplateHead(string Name, Type? For, string? Device, string? Orientation)
{
    /// <summary>Whether the file is a template. A data file has no nodes.</summary>
    public bool IsTree { get; private init; } = true;

    /// <summary>Whether the asset has this type or a derived one.</summary>
    public bool IsOfType(Type type) => type.IsAssignableFrom(For);

    internal static TemplateHead FromElement(string name, Element first)
    {
        Type? type = null;
        var (field, kind) = first.Name == "Data" ? ("type", typeof(object)) : ("for", typeof(Component));
        try
        {
            type = first[field] is { } named ? Types.Find(named, kind) : null;
        }
        catch (FormatException) { } // this problem is reported when the file is loaded
        return new(name, type, first["device"], first["orientation"]) { IsTree = first.Name == "Template" };
    }
}
