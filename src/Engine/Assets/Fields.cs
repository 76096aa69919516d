using System.Collections.Concurrent;
using System.Reflection;

namespace KivoChess.Engine;

/// <summary>Lists the fields of each type that templates can set, with the names that templates use.</summary>
public static class Fields
{
    private static readonly ConcurrentDictionary<Type, Field[]> _fieldsByType = [];

    /// <summary>
    /// Sets a field by its name, such as "color". Returns false if the object has no such field, or if the value has
    /// the wrong type.
    /// </summary>
    public static bool Set(object target, string name, object? value)
    {
        if (Find(target.GetType(), name) is not { } field)
            return false;
        if (
            value is null
                ? field.Type.IsValueType && Nullable.GetUnderlyingType(field.Type) is null
                : !field.Type.IsInstanceOfType(value)
        )
            return false;
        field.Set(target, value);
        return true;
    }

    internal static Field? Find(Type type, string name)
    {
        foreach (var field in Of(type))
            if (field.Name == name)
                return field;
        return null;
    }

    /// <summary>Returns the fields of a type that templates can set. Those of its base types come first.</summary>
    internal static Field[] Of(Type type)
    {
        if (_fieldsByType.TryGetValue(type, out var fields))
            return fields;
        List<Field> found = type.BaseType is { } above && above != typeof(object) ? [.. Of(above)] : [];
        foreach (
            var member in type.GetMembers(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
            )
        )
        {
            if (
                member is not (FieldInfo or PropertyInfo)
                || !member.IsDefined(typeof(AuthoredAttribute), inherit: false)
            )
                continue;
            var field = new Field(member);
            if (found.Exists(known => known.Name == field.Name))
                continue; // an override of a property that is listed already
            found.Add(field);
        }
        return _fieldsByType[type] = [.. found];
    }
}
