using System.Reflection;

namespace KivoChess.Engine;

/// <summary>One authored field or property of a type: how to read and write it on any object of that type.</summary>
internal abstract class Field(string name, Type type)
{
    public string Name => name;
    public Type Type => type;

    /// <summary>False for plain values and shared assets, which a copy takes over as they are.</summary>
    public bool MayPointIntoTree { get; } = Values.MayPointIntoTree(type);

    public abstract object? Get(object owner);
    public abstract void Set(object owner, object? value);

    /// <summary>Takes over a value without boxing it.</summary>
    public virtual void Copy(object from, object to) => Set(to, Get(from));

    public static Field Of(MemberInfo member)
    {
        var name = member.Name.TrimStart('_');
        name = char.ToLowerInvariant(name[0]) + name[1..];
        if (member is FieldInfo field) return new Plain(name, field.FieldType, field.GetValue, field.SetValue);

        var property = (PropertyInfo)member;
        if (property.GetMethod is null || property.SetMethod is null)
            throw new InvalidOperationException($"{property.DeclaringType!.Name}.{property.Name} is authored and needs a getter and a setter");
        if (property.DeclaringType!.IsValueType) return new Plain(name, property.PropertyType, property.GetValue, property.SetValue);
        // Calling a property by reflection compiles code for each one, which costs ten times as much as these delegates.
        return (Field)Activator.CreateInstance(typeof(Property<,>).MakeGenericType(property.DeclaringType, property.PropertyType), name, property)!;
    }

    private sealed class Plain(string name, Type type, Func<object, object?> get, Action<object, object?> set) : Field(name, type)
    {
        public override object? Get(object owner) => get(owner);
        public override void Set(object owner, object? value) => set(owner, value);
    }

    private sealed class Property<TOwner, T>(string name, PropertyInfo property) : Field(name, typeof(T)) where TOwner : class
    {
        private readonly Func<TOwner, T> _get = property.GetMethod!.CreateDelegate<Func<TOwner, T>>();
        private readonly Action<TOwner, T> _set = property.SetMethod!.CreateDelegate<Action<TOwner, T>>();

        public override object? Get(object owner) => _get((TOwner)owner);
        public override void Set(object owner, object? value) => _set((TOwner)owner, (T)value!);
        public override void Copy(object from, object to) => _set((TOwner)to, _get((TOwner)from));
    }
}
