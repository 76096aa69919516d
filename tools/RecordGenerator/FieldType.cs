/*
 * Maps a C# type to its number in saved data and to pieces of C# source that measure, write and
 * read a value of it. The constructor classifies the type once and creates a FieldType for each
 * element type or type argument. AddSize, Write and Read then follow this tree and return the text
 * of an expression, with a lambda for each part where one is needed. A type that cannot be saved
 * has the Id 0, which RecordClass.GetErrors reports.
 */
using Microsoft.CodeAnalysis;

namespace KivoChess.RecordGenerator;

/// <summary>Generates the code that describes, measures, writes and reads a value of one type.</summary>
internal sealed class FieldType
{
    // Type id, size in bytes (0 if it varies), and name of the method that reads it.
    private static readonly Dictionary<SpecialType, (byte Id, int Width, string Reader)> _plain = new()
    {
        [SpecialType.System_Boolean] = (200, 1, "Bool"),
        [SpecialType.System_Byte] = (201, 1, "Byte"),
        [SpecialType.System_Int16] = (202, 2, "Short"),
        [SpecialType.System_UInt16] = (203, 2, "UShort"),
        [SpecialType.System_Int32] = (204, 4, "Int"),
        [SpecialType.System_UInt32] = (205, 4, "UInt"),
        [SpecialType.System_Int64] = (206, 8, "Long"),
        [SpecialType.System_UInt64] = (207, 8, "ULong"),
        [SpecialType.System_String] = (208, 0, "String"),
    };

    private readonly string _name;
    private readonly string _reader = "";
    private readonly string _toNumber = "";
    private readonly string _fromNumber = "";
    private readonly string? _recordCode;
    private readonly RecordClass? _record;
    private readonly FieldType[] _parts = [];

    public FieldType(ITypeSymbol type)
    {
        _name = type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);
        // Enums are saved as numbers.
        if (type is INamedTypeSymbol { EnumUnderlyingType: { } number })
        {
            // From here on the underlying type decides Id, width and reader, while _name still
            // holds the enum. An enum based on byte gets Id 201, is written with the cast (byte)
            // and is read with a cast back to the enum.
            type = number;
            _toNumber = $"({number.ToDisplayString()})";
            _fromNumber = $"({_name})";
        }

        if (_plain.TryGetValue(type.SpecialType, out var plain))
        {
            (Id, Width, _reader) = plain;
        }
        else if (type is IArrayTypeSymbol { Rank: 1 } array)
        {
            Id = 209;
            _reader = "Array";
            _parts = [new FieldType(array.ElementType)];
        }
        else if (type is INamedTypeSymbol { IsGenericType: true } generic && CollectionId(generic) is var id and > 0)
        {
            Id = id;
            _reader = generic.Name;
            _parts = [.. generic.TypeArguments.Select(part => new FieldType(part))];
        }
        else if (RecordClass.FromType(type) is { } record)
        {
            /// <summary>
            /// Class ids go up to 199 and the ids of the other types start at 200, so one byte
            /// tells them apart. The cast can wrap, for example from 300 to 44, which is why
            /// GetErrors checks the range on the int ClassId.
            /// </summary>
            Id = (byte)record.ClassId;
            _record = record;
            _recordCode = _name + "GeneratedClass";
        }

        // A collection is only as savable as its parts. The parts are finished first, so an
        // unknown type deep inside, as in List<object[]>, sets each level above it to 0.
        if (_parts.Any(part => part.Id == 0))
            Id = 0;
    }

    /// <summary>Number of the type in saved data, or 0 if it cannot be saved.</summary>
    public byte Id { get; }

    /// <summary>Size in bytes, or 0 if it varies.</summary>
    public int Width { get; }

    /// <summary>
    /// Lists the ids from the outside in: Dictionary&lt;int, List&lt;string&gt;&gt; gives 211, 204,
    /// 210, 208. A record adds only its class id, not its fields.
    /// </summary>
    public IEnumerable<byte> Description => new[] { Id }.Concat(_parts.SelectMany(part => part.Description));

    /// <summary>
    /// Looks through arrays and collections, so Dictionary&lt;int, Foo[]&gt; yields Foo if that is
    /// a record class. Records inside Foo are not included.
    /// </summary>
    public IEnumerable<RecordClass> Records => _record is null ? _parts.SelectMany(part => part.Records) : [_record];

    public string AddSize(string value)
    {
        if (_recordCode is not null)
            return $"{_recordCode}.GetSize(ref size, {value})";
        if (_parts.Length == 0)
            return Width > 0 ? $"size += {Width}" : $"KivoSerializer.GetSize(ref size, {value})";
        // If all parts have a fixed width, their sum is enough: 4 for int[], 12 for
        // Dictionary<int, long>. Strings, records and collections have the width 0 and need a
        // lambda that measures each item.
        return _parts.All(part => part.Width > 0)
            ? $"KivoSerializer.GetSize(ref size, {value}, {_parts.Sum(part => part.Width)})"
            : "KivoSerializer.GetSize(ref size, "
                + $"{value}{Parts(part => $"static (ref int size, {part._name} item) => {part.AddSize("item")}")})";
    }

    public string Write(string value)
    {
        if (_recordCode is not null)
            return $"{_recordCode}.SerializeClass(bytes, ref offset, {value})";
        // Parts is empty for a plain type, so the same expression serves plain values and
        // collections.
        return $"KivoSerializer.Serialize(bytes, ref offset, {_toNumber}{value}"
            + Parts(part => $"static (byte[] bytes, ref int offset, {part._name} item) => {part.Write("item")}")
            + ")";
    }

    public string Read()
    {
        if (_recordCode is not null)
            return $"{_recordCode}.DeserializeClass(bytes, ref offset, description)";
        if (_parts.Length == 0)
            return $"{_fromNumber}KivoSerializer.Deserialize{_reader}(bytes, ref offset)";
        string types = string.Join(", ", _parts.Select(part => part._name));
        // Must read the parts in the order in which Write saves them, which holds because both
        // follow _parts. Each lambda passes the description on, since a record inside needs it.
        return $"KivoSerializer.Deserialize{_reader}<{types}>(bytes, ref offset, description"
            + Parts(part =>
                $"static (byte[] bytes, ref int offset, SerializationDescription description) => {part.Read()}"
            )
            + ")";
    }

    private string Parts(Func<FieldType, string> code) => string.Concat(_parts.Select(part => ", " + code(part)));

    /// <summary>
    /// ConstructedFrom drops the actual type arguments, so List&lt;int&gt; matches List&lt;T&gt;.
    /// The result 0 sends other generic types on to the check for a record class.
    /// </summary>
    private static byte CollectionId(INamedTypeSymbol type) =>
        type.ConstructedFrom.ToDisplayString() switch
        {
            "System.Collections.Generic.List<T>" => 210,
            "System.Collections.Generic.Dictionary<TKey, TValue>" => 211,
            _ => 0,
        };
}
