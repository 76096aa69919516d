using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>A context that lives on a node. Subclasses bind their services in <see cref="InitContainer"/>.</summary>
public abstract class ComponentContextBase : Component
{
    private const float SlowStartSeconds = 15;

    [Authored] private List<ScriptableContext> _scriptableContexts = [];

    internal ContextBase InternalContext { get; } = new();

    public bool IsInitialized => InternalContext.IsInitialized;
    public bool IsUnloaded => InternalContext.IsUnloaded;

    public void Initialize()
    {
        if (IsInitialized) return;
        InitContainer();
        InternalContext.Initialize();
        foreach (var context in _scriptableContexts) context.Initialize();
        this.InvokeAction(LogUnstartedServices, SlowStartSeconds, isRealTime: true);
    }

    public virtual void Unload()
    {
        for (var i = _scriptableContexts.Count - 1; i >= 0; i--) _scriptableContexts[i].Unload();
        _scriptableContexts.Clear();
        InternalContext.Unload();
    }

    /// <summary>Looks in this context only.</summary>
    public virtual object? GetInstanceOfType(Type type) => TryGetInstanceOfType(type, out var obj) ? obj : null;

    public virtual bool TryGetInstanceOfType(Type type, out object? obj) =>
        IsInitialized ? InternalContext.TryGetInstanceOfType(type, out obj) : throw new ENotInitializedException(GetType());

    protected abstract void InitContainer();

    /// <summary>
    /// Services whose dependencies never come, or depend on each other, wait for ever and would say nothing. This is no warning,
    /// because others only wait for the player, who is still reading what the first screen asks.
    /// </summary>
    private void LogUnstartedServices()
    {
        var waiting = string.Join(", ", InternalContext.GetUnstarted().Select(service => service.GetType().Name));
        if (waiting.Length > 0) World.Log.Info($"{GetType().Name}: not started after {SlowStartSeconds} seconds: {waiting}");
    }

    public void Bind<T>(T obj) where T : notnull => InternalContext.Bind(obj);
    public void Bind(Type type, object obj) => InternalContext.Bind(type, obj);
    public void BindWithImplementation<T>(T obj) where T : notnull => InternalContext.BindWithImplementation(obj);
    public void BindLazy<T>(Func<T?> getInstance) where T : class => InternalContext.BindLazy(getInstance);
    public void BindLazy<T>() where T : class, new() => InternalContext.BindLazy<T>();
    public IContextBinding Bind(Type type, params Type[]? args) => InternalContext.Bind(type, args);
}

/// <summary>A context that lives and dies with one scene.</summary>
public abstract class SceneContext : ComponentContextBase
{
    protected override void OnCreated()
    {
        ProjectContext.RegisterContext(InternalContext);
        Initialize();
    }

    /// <summary>Whatever fails, the scene's services never answer in the next scene.</summary>
    protected override void OnDestroyed()
    {
        try { Unload(); }
        finally { ProjectContext.UnregisterContext(InternalContext); }
    }
}
