using System.Reflection;

namespace KivoChess.Core;

/// <summary>Names a service that must have started, in any context, before the marked class can start.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface, AllowMultiple = true)]
public sealed class DependencyAttribute : Attribute
{
    public DependencyAttribute(Type type)
    {
        ArgumentNullException.ThrowIfNull(type);
        Type = type;
    }

    public Type Type { get; }
}

public delegate void DependencyResolved(object dependency);

/// <summary>
/// Waits for several services. Calls one callback for each service that is ready, and another once all are.
/// </summary>
public sealed class DependencyResolver(Action? allComplete, DependencyResolved? oneComplete) : IStoppable
{
    private readonly List<IDependencyHandler> _list = [];
    private Action? _allComplete = allComplete;
    private DependencyResolved? _oneComplete = oneComplete;

    public DependencyResolver(Action allComplete)
        : this(allComplete, null) { }

    public DependencyResolver(DependencyResolved oneComplete)
        : this(null, oneComplete) { }

    public static DependencyResolver OfDependencyAttributes(
        IContext context,
        Action? allComplete,
        DependencyResolved? oneComplete,
        IEnumerable<DependencyAttribute> attributes
    )
    {
        var resolver = new DependencyResolver(allComplete, oneComplete);
        foreach (var attribute in attributes)
            resolver.AddDependency(new ContextDependency(context, attribute.Type, onlyBinding: false));
        return resolver;
    }

    /// <summary>
    /// Waits for the services that a class and its base classes name as dependencies. Without a context, searches all
    /// contexts.
    /// </summary>
    public static DependencyResolver OfType(
        Type type,
        Action? allComplete,
        DependencyResolved? oneComplete = null,
        IContext? context = null
    ) =>
        OfDependencyAttributes(
            context ?? ProjectContext.Global,
            allComplete,
            oneComplete,
            type.GetCustomAttributes<DependencyAttribute>(inherit: true)
        );

    public DependencyResolver AddDependency(IDependencyHandler handler)
    {
        _list.Add(handler ?? throw new EDependencyException("dependency is null"));
        return this;
    }

    public void Start()
    {
        if (_list.Count == 0)
        {
            _allComplete?.Invoke();
            return;
        }
        foreach (var handler in _list.ToArray().Reverse())
            handler.Resolve(OnResolved);
    }

    public void Stop()
    {
        foreach (var handler in _list)
            handler.Stop();
        _allComplete = null;
        _oneComplete = null;
    }

    private void OnResolved(IDependencyHandler handler, object dependency)
    {
        _list.Remove(handler);
        _oneComplete?.Invoke(dependency);
        if (_list.Count == 0)
            _allComplete?.Invoke();
    }
}
