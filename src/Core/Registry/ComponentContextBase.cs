using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>A component that holds services. Subclasses bind them in <see cref="InitContainer"/>.</summary>
public abstract class ComponentContextBase : Component
{
    private const float SlowStartSeconds = 15;

    [Authored]
    private List<ScriptableContext> _scriptableContexts = [];

    internal ContextBase InternalContext { get; } = new();

    public bool IsInitialized => InternalContext.IsInitialized;
    public bool IsUnloaded => InternalContext.IsUnloaded;

    public void Initialize()
    {
        if (IsInitialized)
            return;
        InitContainer();
        InternalContext.Initialize();
        foreach (var context in _scriptableContexts)
            context.Initialize();
        CheckStartLater();
    }

    public virtual void Unload()
    {
        for (var i = _scriptableContexts.Count - 1; i >= 0; i--)
            _scriptableContexts[i].Unload();
        _scriptableContexts.Clear();
        InternalContext.Unload();
    }

    /// <summary>
    /// Returns a service of this context, or null if it has none of this type. Does not search other contexts.
    /// </summary>
    public virtual object? GetInstanceOfType(Type type) => TryGetInstanceOfType(type, out var obj) ? obj : null;

    public virtual bool TryGetInstanceOfType(Type type, out object? obj) =>
        IsInitialized
            ? InternalContext.TryGetInstanceOfType(type, out obj)
            : throw new ENotInitializedException(GetType());

    protected abstract void InitContainer();

    /// <summary>
    /// Logs the services that have not started after some time, because missing or circular dependencies would
    /// otherwise go unnoticed.
    /// </summary>
    protected virtual void CheckStartLater() =>
        this.InvokeAction(LogUnstartedServices, SlowStartSeconds, isRealTime: true);

    private void LogUnstartedServices()
    {
        var waiting = string.Join(", ", InternalContext.GetUnstarted().Select(service => service.GetType().Name));
        if (waiting.Length > 0)
            World.Log.Info(
                $"{GetType().Name}: these services have not started after {SlowStartSeconds} seconds: {waiting}"
            );
    }

    public void Bind<T>(T obj)
        where T : notnull => InternalContext.Bind(obj);

    public void Bind(Type type, object obj) => InternalContext.Bind(type, obj);

    public void BindWithImplementation<T>(T obj)
        where T : notnull => InternalContext.BindWithImplementation(obj);

    public void BindLazy<T>(Func<T?> getInstance)
        where T : class => InternalContext.BindLazy(getInstance);

    public void BindLazy<T>()
        where T : class, new() => InternalContext.BindLazy<T>();

    public IContextBinding Bind(Type type, params Type[]? args) => InternalContext.Bind(type, args);
}

/// <summary>Holds the services of one scene, and unloads them with it.</summary>
public abstract class SceneContext : ComponentContextBase
{
    protected override void OnCreated()
    {
        ProjectContext.RegisterContext(InternalContext);
        Initialize();
    }

    /// <summary>
    /// Unregisters the context even if a service fails to unload, so that it cannot be used in the next scene.
    /// </summary>
    protected override void OnDestroyed()
    {
        try
        {
            Unload();
        }
        finally
        {
            ProjectContext.UnregisterContext(InternalContext);
        }
    }
}
