/*
 * Models a savable class from the attributes on its compiler symbol: its class id, the container's
 * id and version if it has them, and its marked members sorted by index. FromType is the way in,
 * and FieldType also calls it for field types that are neither plain nor a known collection, so
 * records, fields and types refer to each other as a graph. WithNested walks this graph, and
 * GetErrors uses it to check the rules for ids, indexes and nesting. Fields are built only when
 * Fields is first read.
 */
using Microsoft.CodeAnalysis;

namespace KivoChess.RecordGenerator;

/// <summary>A class whose objects can be saved, as described by its attributes.</summary>
internal sealed class RecordClass
{
    public const string ClassAttribute = "KivoSerializerClassAttribute";
    public const string ContainerAttribute = "KivoSerializerContainerAttribute";
    public const string FieldAttribute = "KivoSerializerFieldAttribute";

    private readonly Lazy<RecordField[]> _fields;

    private RecordClass(INamedTypeSymbol type, int classId, (int, int)? container)
    {
        Type = type;
        ClassId = classId;
        Container = container;
        // Created on first use, because a class with an error may contain itself.
        _fields = new(() =>
            [
                .. GetBaseTypes(type)
                    .SelectMany(GetMarkedMembers)
                    .Select(found => new RecordField(found.Member, GetArgument(found.Mark, 0)))
                    .OrderBy(found => found.Index),
            ]
        );
    }

    public INamedTypeSymbol Type { get; }
    public int ClassId { get; }
    /// <summary>
    /// Null for a class that has only the class attribute.
    /// </summary>
    public (int Id, int Version)? Container { get; }
    /// <summary>
    /// Includes the marked members of base classes, which share one range of indexes with those of
    /// the class itself.
    /// </summary>
    public IReadOnlyList<RecordField> Fields => _fields.Value;

    /// <summary>Returns the description of a record class, or null if the type is not one.</summary>
    public static RecordClass? FromType(ITypeSymbol type)
    {
        if (type is not INamedTypeSymbol named)
            return null;
        // The container attribute is looked up first and wins if a type has both. Its arguments
        // are the container's id, the class id and the version, in this order.
        if (FindAttribute(type, ContainerAttribute) is { } root)
            return new RecordClass(named, GetArgument(root, 1), (GetArgument(root, 0), GetArgument(root, 2)));
        return FindAttribute(type, ClassAttribute) is { } nested
            ? new RecordClass(named, GetArgument(nested, 0), null)
            : null;
    }

    /// <summary>Returns this class and all classes that its records can contain, each only once.</summary>
    public IReadOnlyList<RecordClass> WithNested()
    {
        var found = new List<RecordClass>();
        Add(this);
        return found;

        void Add(RecordClass record)
        {
            // Compares symbols, because FromType creates a new RecordClass on each call. Checking
            // before going deeper also ends cycles: if A contains B and B contains A, the result
            // is A, B.
            if (found.Any(known => SymbolEqualityComparer.Default.Equals(known.Type, record.Type)))
                return;
            found.Add(record);
            foreach (var nested in record.Nested)
                Add(nested);
        }
    }

    /// <summary>Returns the reason why a marked member cannot be saved, or null if it can.</summary>
    public static string? GetMemberError(ISymbol member) =>
        member.IsStatic ? "is static, so it cannot be saved in a record"
        : member is IPropertySymbol { SetMethod: null or { IsInitOnly: true } } or IFieldSymbol { IsReadOnly: true }
            ? "cannot be set when a record is read"
        : FromType(member.ContainingType) is null
        && !(member.ContainingType is { TypeKind: TypeKind.Class, IsAbstract: true })
            ? "is neither in a record class nor in the abstract base class of one"
        : null;

    /// <summary>Returns all reasons why this record cannot be saved.</summary>
    public IEnumerable<string> GetErrors()
    {
        if (Type.ContainingType is not null)
            yield return "a record class cannot be nested in another class";
        if (ClassId is < 1 or > 199)
            yield return $"the class id {ClassId} is not between 1 and 199";
        // An Id of 0 can also come from an element type or a type argument.
        foreach (var field in Fields.Where(field => field.Type.Id == 0))
            yield return $"the type of {field.Name} cannot be saved";
        foreach (var field in Fields.Where(field => field.Index is < 0 or > 255))
            yield return $"the index of {field.Name} is not between 0 and 255";
        foreach (var same in Fields.GroupBy(field => field.Index).Where(same => same.Count() > 1))
            yield return $"the index {same.Key} is used {same.Count()} times";
        // WithNested lists a class only once, so a repeated id means that different classes share
        // it, and saved data could not tell them apart.
        foreach (var same in WithNested().GroupBy(record => record.ClassId).Where(same => same.Count() > 1))
            yield return $"the class id {same.Key} is used by {string.Join(" and ", same.Select(record => record.Type.Name))}";
        // Starts from the nested records, because WithNested always includes the class it is
        // called on. If A contains B and B contains a List<A>, then B's list includes A and the
        // error is reported for A.
        if (
            Nested.Any(nested =>
                nested.WithNested().Any(inner => SymbolEqualityComparer.Default.Equals(inner.Type, Type))
            )
        )
            yield return "a record cannot contain records of its own class";
    }

    private IEnumerable<RecordClass> Nested => Fields.SelectMany(member => member.Type.Records);

    /// <summary>
    /// Starts with the type itself and ends with object. The walk is needed because GetMembers
    /// returns only what a type declares itself.
    /// </summary>
    private static IEnumerable<INamedTypeSymbol> GetBaseTypes(INamedTypeSymbol? type)
    {
        for (; type is not null; type = type.BaseType)
            yield return type;
    }

    private static IEnumerable<(ISymbol Member, AttributeData Mark)> GetMarkedMembers(INamedTypeSymbol type)
    {
        foreach (var member in type.GetMembers())
            if (FindAttribute(member, FieldAttribute) is { } mark)
                yield return (member, mark);
    }

    /// <summary>
    /// Compares only the short name, without the namespace. Attributes of a base class are not
    /// found, so a derived record class needs its own.
    /// </summary>
    private static AttributeData? FindAttribute(ISymbol symbol, string attribute) =>
        symbol.GetAttributes().FirstOrDefault(mark => mark.AttributeClass?.Name == attribute);

    /// <summary>
    /// Reads a positional argument, which must be an int, because unboxing to int fails for other
    /// types.
    /// </summary>
    private static int GetArgument(AttributeData mark, int place) => (int)mark.ConstructorArguments[place].Value!;
}

/// <summary>
/// Links a marked member to its index and its type. Creating Type may call RecordClass.FromType but
/// does not read the Fields of that class, so the chain stops there. The member must be a field or
/// a property, or the cast fails.
/// </summary>
internal sealed class RecordField(ISymbol member, int index)
{
    public string Name => member.Name;
    public int Index => index;
    public FieldType Type { get; } = new((member as IFieldSymbol)?.Type ?? ((IPropertySymbol)member).Type);
}
