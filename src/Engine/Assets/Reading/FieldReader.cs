using System.Reflection;

namespace KivoChess.Engine;

/// <summary>
/// Fills the fields of components and data from a file. In the game's own files, a fault is logged with its line and
/// only that field is left out. In a downloaded bundle it throws.
/// </summary>
internal sealed class FieldReader(Bundle bundle, string file)
{
    public object ReadData(Element top)
    {
        if (top["type"] is not { } name || FindAllowedType(top, name, typeof(object)) is not { } type)
            throw new AssetException(file, top.Line, "<Data> needs the type that it fills");
        return CreateFilled(top, type, null);
    }

    /// <summary>
    /// Sets a field for each attribute and lower-case element. Paths to nodes start at <paramref name="start"/>, which
    /// is null for data.
    /// </summary>
    public void Fill(object target, Element element, Node? start)
    {
        foreach (var (name, text) in element.Attributes)
            if (name != (target is Component ? "on" : "type"))
                Set(target, element, name, type => ReadText(type, text, element, name, start));
        foreach (var child in element.Children)
            Set(target, child, child.Name, type => ReadElement(type, child, start));
        if (element.Text.Length > 0)
            ReportProblem(element, null, $"the text '{element.Text}' does not belong here");
    }

    /// <summary>
    /// Returns the type with this name if the file may create objects of it. Otherwise reports a problem and returns
    /// null.
    /// </summary>
    public Type? FindAllowedType(Element element, string name, Type baseType)
    {
        var type = FindType(element, name, baseType);
        if (type is null || bundle.IsTrusted || type.IsDefined(typeof(PackSafeAttribute), inherit: false))
            return type;
        ReportProblem(element, null, $"downloaded bundles may not use {name}");
        return null;
    }

    /// <summary>
    /// Returns the type with this name, or reports a problem and returns null. Any type is allowed, because no object
    /// of it is created.
    /// </summary>
    public Type? FindType(Element element, string name, Type baseType)
    {
        try
        {
            return Types.Find(name, baseType);
        }
        catch (FormatException problem)
        {
            ReportProblem(element, null, problem.Message);
        }
        return null;
    }

    public object? Create(Element element, Type type)
    {
        try
        {
            return Activator.CreateInstance(type, nonPublic: true)!;
        }
        catch (Exception problem)
        {
            ReportProblem(
                element,
                null,
                $"a {type.Name} cannot be created: {(problem.InnerException ?? problem).Message}"
            );
            return null;
        }
    }

    public void ReportProblem(Element element, string? field, string problem) =>
        bundle.ReportProblem($"{file}({element.Line}): {(field is null ? "" : $"'{field}': ")}{problem}");

    private void Set(object target, Element element, string name, Func<Type, object?> read)
    {
        if (Fields.Find(target.GetType(), name) is not { } field)
        {
            ReportProblem(element, name, $"a {target.GetType().Name} has no such field");
            return;
        }
        try
        {
            field.Set(target, read(field.Type));
        }
        catch (AssetException) when (!bundle.IsTrusted)
        {
            throw;
        }
        catch (Exception problem)
        {
            ReportProblem(element, name, problem.Message);
        }
    }

    private object? ReadText(Type type, string text, Element element, string name, Node? start)
    {
        if (Bundle.IsFileType(type))
            return ReadAsset(type, text, element, name);
        if (Values.ItemTypeOf(type) is { } item)
            return CreateList(
                type,
                item,
                text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
                    .Select(part => ReadText(item, part, element, name, start))
            );
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Asset<>))
        {
            // Reports a wrong path now, although the asset is loaded later.
            if (!bundle.Has(type.GenericTypeArguments[0], text))
                ReportProblem(element, name, $"there is no {type.GenericTypeArguments[0].Name} '{text}'");
            return Activator.CreateInstance(
                type,
                BindingFlags.Instance | BindingFlags.NonPublic,
                null,
                [bundle, text],
                null
            );
        }
        if (Values.IsWrittenAsText(type))
            return Values.Read(type, text);
        return start is not null && Values.IsPartOfTree(type)
            ? FindInTree(type, text, start)
            : ReadAsset(type, text, element, name);
    }

    private static object FindInTree(Type type, string path, Node start)
    {
        var node =
            path.Length > 0 ? start.Find(path) : throw new FormatException("a path is missing; '.' is the node itself");
        return type.IsInstanceOfType(node)
            ? node!
            : node?.Components.FirstOrDefault(type.IsInstanceOfType)
                ?? throw new FormatException($"no {type.Name} at '{path}'");
    }

    private object? ReadAsset(Type type, string path, Element element, string name)
    {
        try
        {
            return bundle.Find(type, path);
        }
        catch (AssetException problem) when (bundle.IsTrusted)
        {
            ReportProblem(element, name, problem.Message);
            return StandIns.For(type, path, bundle);
        }
    }

    /// <summary>
    /// Reads a value that is written as an element: a list of items, an object with its own fields, or only text.
    /// </summary>
    private object? ReadElement(Type type, Element element, Node? start)
    {
        if (Values.ItemTypeOf(type) is { } item && !Bundle.IsFileType(type) && element.Text.Length == 0)
        {
            if (element.Children.Find(child => child.Name != "Item") is { } wrong)
                throw new FormatException($"a list holds only <Item>, not <{wrong.Name}>");
            return CreateList(type, item, element.Children.Select(child => ReadElement(item, child, start)));
        }
        if (element.Attributes.Count == 0 && element.Children.Count == 0)
            return ReadText(type, element.Text, element, element.Name, start);

        // Only a struct gets the start node, from which it can refer to nodes of its tree. An object of a class cannot
        // refer to them, because all copies of the tree share the object.
        var made = element["type"] is { } name ? FindAllowedType(element, name, type) : type;
        return made is null ? null : CreateFilled(element, made, made.IsValueType ? start : null);
    }

    private object CreateFilled(Element element, Type type, Node? start)
    {
        var made = Create(element, type) ?? throw new FormatException($"there is no {type.Name}");
        Fill(made, element, start);
        return made;
    }

    private static object CreateList(Type type, Type item, IEnumerable<object?> items)
    {
        var values = items.ToArray();
        var array = Array.CreateInstance(item, values.Length);
        Array.Copy(values, array, values.Length);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(item), array)!;
    }
}
