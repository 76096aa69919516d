using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace KivoChess.Engine;

/// <summary>Converts the text of a field to the field's type.</summary>
internal static class Values
{
    private delegate bool TryParser<T>(ReadOnlySpan<char> text, out T value);

    private static readonly Dictionary<Type, Func<string, object>> _readers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text =>
            text switch
            {
                "true" => true,
                "false" => false,
                _ => throw new FormatException($"'{text}' is neither true nor false"),
            },
        [typeof(int)] = text =>
            int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new FormatException($"'{text}' is no whole number"),
        [typeof(float)] = text => ReadNumbers(text, 1, 1)[0],
        [typeof(double)] = text => (double)ReadNumbers(text, 1, 1)[0],
        [typeof(Vector2)] = text =>
            ReadNumbers(text, 1, 2) is [var x, .. var more] ? new Vector2(x, more is [var y] ? y : x) : default,
        [typeof(Vector3)] = text =>
            ReadNumbers(text, 2, 3) is [var x, var y, .. var more]
                ? new Vector3(x, y, more is [var z] ? z : 0)
                : default,
        [typeof(Vector4)] = text =>
            ReadNumbers(text, 4, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : default,
        [typeof(Insets)] = text =>
            ReadNumbers(text, 4, 4) is [var left, var top, var right, var bottom]
                ? new Insets(left, top, right, bottom)
                : default,
        [typeof(Rect)] = text =>
            ReadNumbers(text, 4, 4) is [var x, var y, var width, var height] ? new Rect(x, y, width, height) : default,
        [typeof(Anchors)] = text => ReadAnchors(text),
        [typeof(Ease)] = text =>
            Eases.TryParse(text, out var ease) ? ease : throw new FormatException($"'{text}' is no easing"),
    };

    /// <summary>Converts a text to a value of the type, such as a colour or a number.</summary>
    public static object Read(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (!_readers.TryGetValue(type, out var read))
            _readers[type] = read = ReaderFor(type);
        return read(text);
    }

    public static T Read<T>(string text) => (T)Read(typeof(T), text);

    /// <summary>Whether the text is the value itself, and not a path to an asset or node.</summary>
    public static bool IsWrittenAsText(Type type) => type.IsValueType || _readers.ContainsKey(type);

    /// <summary>Returns the type of a list's items, or null if the type is no list.</summary>
    public static Type? ItemTypeOf(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        return
            type.IsGenericType
            && type.GetGenericArguments() is [var item]
            && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item))
            ? item
            : null;
    }

    /// <summary>Whether the type is a node, a component, or an interface that a component can implement.</summary>
    public static bool IsPartOfTree(Type type) =>
        typeof(Component).IsAssignableFrom(type)
        || typeof(Node).IsAssignableFrom(type)
        || (type.IsInterface && ItemTypeOf(type) is null);

    /// <summary>
    /// Whether a value of the type can refer to nodes or components of its own tree. Objects of classes cannot, apart
    /// from nodes and components themselves, because all copies of the tree share them.
    /// </summary>
    public static bool MayPointIntoTree(Type type) =>
        IsPartOfTree(type)
        || ItemTypeOf(type) is not null
        || (IsStruct(type) && Array.Exists(Fields.Of(type), field => field.MayPointIntoTree));

    private static bool IsStruct(Type type) =>
        type.IsValueType && !type.IsPrimitive && !type.IsEnum && Nullable.GetUnderlyingType(type) is null;

    private static Func<string, object> ReaderFor(Type type)
    {
        if (type.IsEnum)
            return text => ReadEnum(type, text);
        var parse = type.GetMethod(
            "TryParse",
            BindingFlags.Public | BindingFlags.Static,
            [typeof(ReadOnlySpan<char>), type.MakeByRefType()]
        ) ?? throw new FormatException($"a {type.Name} cannot be written as text");
        return typeof(Values)
            .GetMethod(nameof(ReaderFromTryParse), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type)
            .CreateDelegate<Func<MethodInfo, Func<string, object>>>()(parse);
    }

    private static Func<string, object> ReaderFromTryParse<T>(MethodInfo parse)
        where T : notnull
    {
        var parser = parse.CreateDelegate<TryParser<T>>();
        return text =>
            parser(text, out var value) ? value : throw new FormatException($"'{text}' is no {typeof(T).Name}");
    }

    /// <summary>
    /// Reads an enum value by its name. Upper and lower case and hyphens make no difference. Enums with flags can have
    /// several names, separated by spaces.
    /// </summary>
    private static object ReadEnum(Type type, string text)
    {
        var names = text.Replace("-", "", StringComparison.Ordinal).Replace(' ', ',');
        return
            !char.IsAsciiDigit(text.Length > 0 ? text[0] : '0')
            && Enum.TryParse(type, names, ignoreCase: true, out var value)
            ? value
            : throw new FormatException($"'{text}' is none of {string.Join(", ", Enum.GetNames(type))}");
    }

    private static float[] ReadNumbers(string text, int minCount, int maxCount)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            if (
                !float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i])
                || !float.IsFinite(numbers[i])
            )
                throw new FormatException($"'{parts[i]}' is no number");
        return parts.Length >= minCount && parts.Length <= maxCount
            ? numbers
            : throw new FormatException(
                $"'{text}' has {parts.Length} numbers instead of "
                    + $"{(minCount == maxCount ? $"{maxCount}" : $"{minCount} or {maxCount}")}"
            );
    }

    /// <summary>
    /// Reads two words, horizontal and vertical, as in "fill top", or four fractions: left, bottom, right and top.
    /// </summary>
    private static Anchors ReadAnchors(string text)
    {
        if (text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var across, var up])
            return ReadNumbers(text, 4, 4) is [var left, var bottom, var right, var top]
                ? new Anchors(new(left, bottom), new(right, top))
                : default;
        var (x, y) = (Span(across, "left", "center", "right"), Span(up, "bottom", "middle", "top"));
        return new Anchors(new(x.Low, y.Low), new(x.High, y.High));

        static (float Low, float High) Span(string word, string low, string middle, string high) =>
            word == "fill" ? (0, 1)
            : word == low ? (0, 0)
            : word == middle ? (0.5f, 0.5f)
            : word == high ? (1, 1)
            : throw new FormatException($"'{word}' is none of {low}, {middle}, {high}, fill");
    }
}
