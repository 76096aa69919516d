using System.Numerics;
using System.Reflection;

namespace KivoChess.Engine;

/// <summary>Reads and writes one field or property that templates can set.</summary>
internal sealed class Field
{
    private readonly Access _access;

    public Field(MemberInfo member)
    {
        var name = member.Name.TrimStart('_');
        Name = char.ToLowerInvariant(name[0]) + name[1..];
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        MayPointIntoTree = Values.MayPointIntoTree(Type);
        _access = member is PropertyInfo { DeclaringType.IsValueType: false } property
            ? Access.CreateFor(property)
            : new ReflectionAccess(member);
    }

    public string Name { get; }
    public Type Type { get; }

    /// <summary>
    /// Whether the value can refer to nodes or components. Other values, such as numbers and shared assets, are copied
    /// as they are.
    /// </summary>
    public bool MayPointIntoTree { get; }

    public object? Get(object owner) => _access.Get(owner);

    public void Set(object owner, object? value) => _access.Set(owner, value);

    public void Copy(object from, object to) => _access.Copy(from, to);

    private abstract class Access
    {
        /// <summary>
        /// Common property types, listed so that their code is compiled with the game and not when it starts.
        /// </summary>
        private static readonly Access[] _commonAccessors =
        [
            new PropertyAccess<Component, object>(),
            new PropertyAccess<Component, bool>(),
            new PropertyAccess<Component, int>(),
            new PropertyAccess<Component, float>(),
            new PropertyAccess<Component, Vector2>(),
            new PropertyAccess<Component, Color>(),
            new PropertyAccess<Component, Insets>(),
            new PropertyAccess<Component, int?>(),
            new PropertyAccess<Component, DrawOrder?>(),
        ];

        public abstract object? Get(object owner);
        public abstract void Set(object owner, object? value);
        public abstract void Copy(object from, object to);

        protected virtual void Bind(PropertyInfo property) { }

        /// <summary>
        /// Returns fast access to a property. It uses delegates, because reflection would need time to generate code
        /// for each property. Enums are accessed as numbers.
        /// </summary>
        public static Access CreateFor(PropertyInfo property)
        {
            var type = property.PropertyType.IsEnum
                ? property.PropertyType.GetEnumUnderlyingType()
                : property.PropertyType;
            var access = (Access)
                Activator.CreateInstance(typeof(PropertyAccess<,>).MakeGenericType(property.DeclaringType!, type))!;
            access.Bind(property);
            return access;
        }
    }

    private sealed class PropertyAccess<TOwner, T> : Access
        where TOwner : class
    {
        private Func<TOwner, T> _get = null!;
        private Action<TOwner, T> _set = null!;

        protected override void Bind(PropertyInfo property)
        {
            _get = property.GetMethod!.CreateDelegate<Func<TOwner, T>>();
            _set = property.SetMethod!.CreateDelegate<Action<TOwner, T>>();
        }

        public override object? Get(object owner) => _get((TOwner)owner);

        public override void Set(object owner, object? value) => _set((TOwner)owner, (T)value!);

        public override void Copy(object from, object to) => _set((TOwner)to, _get((TOwner)from));
    }

    private sealed class ReflectionAccess(MemberInfo member) : Access
    {
        public override object? Get(object owner) =>
            member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);

        public override void Copy(object from, object to) => Set(to, Get(from));

        public override void Set(object owner, object? value)
        {
            if (member is FieldInfo field)
                field.SetValue(owner, value);
            else
                ((PropertyInfo)member).SetValue(owner, value);
        }
    }
}
