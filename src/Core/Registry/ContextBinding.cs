namespace KivoChess.Core;

/// <summary>Binds an object under its own type, and under further types with <see cref="As"/>.</summary>
public sealed class ContextBinding : IContextBinding
{
    private readonly IOpenContext _context;
    private readonly object _target;

    public ContextBinding(IOpenContext context, object obj)
    {
        _context = context;
        _target = obj;
        context.Bind(obj.GetType(), obj);
    }

    public IContextBinding As(Type type)
    {
        Bind(_context, type, _target);
        return this;
    }

    public void Stop() { }

    internal static void Bind(IOpenContext context, Type type, object obj)
    {
        if (!type.IsInstanceOfType(obj))
            throw new ArgumentException($"{obj.GetType()} is not instanceOfType {type}");
        context.Bind(type, obj);
    }
}

/// <summary>Creates and binds an object once the services for its constructor are bound.</summary>
public sealed class ConstructorContextBinding : IContextBinding
{
    private readonly IOpenContext _context;
    private readonly List<Type> _targetTypes = new(2);
    private readonly ArgumentCollector _resolver;
    private object? _target;

    internal ConstructorContextBinding(IOpenContext context, IContext global, Type type, Type[]? args)
    {
        _context = context;
        _targetTypes.Add(type);
        _resolver = new(global, ArgumentTypes(type, args), onlyBind: true, values =>
            OnConstructed(Activator.CreateInstance(type, values)!)
        );
    }

    public IContextBinding As(Type type)
    {
        if (_target is { } target)
            ContextBinding.Bind(_context, type, target);
        else
            _targetTypes.Add(type);
        return this;
    }

    public void Stop()
    {
        _resolver.Stop();
        _targetTypes.Clear();
    }

    private void OnConstructed(object target)
    {
        _target = target;
        for (var i = _targetTypes.Count - 1; i >= 0; i--)
            ContextBinding.Bind(_context, _targetTypes[i], target);
        _targetTypes.Clear();
    }

    private static Type[] ArgumentTypes(Type type, Type[]? args)
    {
        if (args is null)
            return [];
        if (args.Length > 0)
            return args;
        return type.GetConstructors() switch
        {
            [] => throw new ArgumentException($"{type} has no public constructors"),
            [var only] => [.. only.GetParameters().Select(parameter => parameter.ParameterType)],
            _ => throw new ArgumentException($"{type} has multiple public constructors"),
        };
    }
}
