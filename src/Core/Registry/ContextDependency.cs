namespace KivoChess.Core;

/// <summary>Waits for one service of a context, for use in a <see cref="DependencyResolver"/>.</summary>
public sealed class ContextDependency : IDependencyHandler
{
    private readonly IContext _context;
    private readonly bool _onlyBinding;
    private DependencyHandlerResolvedDelegate? _callback;
    private ContextCallback? _contextCallback;

    public ContextDependency(IContext context, Type type, bool onlyBinding)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentNullException.ThrowIfNull(context);
        _context = context;
        Type = type;
        _onlyBinding = onlyBinding;
    }

    public ContextDependency(Type type, bool onlyBinding)
        : this(ProjectContext.Global, type, onlyBinding) { }

    public Type Type { get; }

    public void Resolve(DependencyHandlerResolvedDelegate resolved)
    {
        _callback = resolved;
        _contextCallback = new(_context, Type, _onlyBinding, OnReady);
        _contextCallback.StartResolving();
    }

    public void Stop()
    {
        if (_callback is null)
            return;
        _callback = null;
        _contextCallback?.Stop();
    }

    private void OnReady(object obj)
    {
        var callback = _callback;
        Stop();
        callback?.Invoke(this, obj);
    }
}
