namespace KivoChess.Engine;

/// <summary>What the first element of a template or data file says, read without building anything. Catalogues choose by it.</summary>
public sealed record TemplateHead(string Name, Type? For, string? Device, string? Orientation)
{
    /// <summary>False for a data file, which has nothing to show.</summary>
    public bool IsTree { get; private init; } = true;

    /// <summary>Whether this is an answer to a request for <paramref name="type"/>; a derived type is one too.</summary>
    public bool IsOfType(Type type) => type.IsAssignableFrom(For);

    internal static TemplateHead FromElement(string name, Element first)
    {
        Type? type = null;
        var (field, kind) = first.Name == "Data" ? ("type", typeof(object)) : ("for", typeof(Component));
        try { type = first[field] is { } named ? Types.Find(named, kind) : null; }
        catch (FormatException) { }     // said with its line when the file is loaded
        return new(name, type, first["device"], first["orientation"]) { IsTree = first.Name == "Template" };
    }
}
