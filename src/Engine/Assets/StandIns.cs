/*
 * Picks the replacement by the wanted type: Picture.Missing, an empty array, a new object, or a
 * tree. For a component or interface type the tree comes first, and unless its root already fits,
 * a newly created component is attached to it and returned, so the caller gets a part that has a
 * node.
 */
namespace KivoChess.Engine;

/// <summary>Creates harmless and clearly visible replacements for broken or missing assets.</summary>
internal static class StandIns
{
    private const string MissingTemplate = "widgets/missing";

    /// <summary>Returns a replacement of the type, or null if none can be created.</summary>
    public static object? For(Type type, string path, Bundle bundle)
    {
        if (type == typeof(Picture))
            return Picture.Missing(path);
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        if (!Values.IsPartOfTree(type))
            return TryCreate(type);
        var tree = CreateTree(path, bundle);
        if (type.IsInstanceOfType(tree))
            return tree;
        if (TryCreate(type) is not Component component)
            return null;
        tree.AttachComponent(component);
        return component;
    }

    public static Node CreateTree(string path, Bundle bundle)
    {
        Node tree;
        try
        {
            tree = bundle.FindTemplate(MissingTemplate).Root.CopyDetached([]);
        }
        catch (AssetException)
        {
            tree = new Box("", bundle.World);
        }
        // The last part of the path becomes the name: "widgets/shop/button" gives "button".
        // Without a slash LastIndexOf returns -1, so the whole path stays.
        tree.Name = path[(path.LastIndexOf('/') + 1)..];
        return tree;
    }

    private static object? TryCreate(Type type)
    {
        try
        {
            // Interfaces count as abstract too, so they end in null here.
            return type.IsAbstract ? null : Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception)
        {
            return null;
        }
    }
}
