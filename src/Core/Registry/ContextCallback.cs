namespace KivoChess.Core;

/// <summary>
/// Waits until a service is bound and, unless <paramref name="onlyBind"/> is set, until it has started.
/// </summary>
public abstract class ContextCallbackBase(Type type, IContext context, bool onlyBind) : IContextCallback
{
    private IEInitialize? _startingService;
    private bool _isListening;
    private bool _isFinished;

    /// <summary>Starts waiting. If the service is ready, its callback runs before this method returns.</summary>
    public void StartResolving()
    {
        if (_isFinished || _isListening)
            return;
        if (context.TryGetInstanceOfType(type, out var obj))
        {
            WaitForStart(obj!);
            return;
        }
        _isListening = true;
        context.TypeBound += OnTypeBound;
    }

    public void Stop()
    {
        if (_isFinished)
            return;
        _isFinished = true;
        StopListening();
        StopWaiting();
        OnStopResolving();
    }

    protected abstract void OnStopResolving();
    protected abstract void OnObjectReady(object obj);

    private void OnTypeBound(Type bound)
    {
        if (!_isListening || bound != type || !context.TryGetInstanceOfType(type, out var obj))
            return;
        StopListening();
        WaitForStart(obj!);
    }

    private void WaitForStart(object obj)
    {
        if (!onlyBind && obj is IEInitialize { IsInitialized: false } starting)
        {
            _startingService = starting;
            starting.Initialized += OnInitialized;
        }
        else
            Finish(obj);
    }

    private void OnInitialized(IEInitialize service)
    {
        StopWaiting();
        Finish(service);
    }

    private void Finish(object obj)
    {
        if (_isFinished)
            return;
        _isFinished = true;
        OnObjectReady(obj);
    }

    private void StopListening()
    {
        if (_isListening)
            context.TypeBound -= OnTypeBound;
        _isListening = false;
    }

    private void StopWaiting()
    {
        if (_startingService is { } starting)
            starting.Initialized -= OnInitialized;
        _startingService = null;
    }
}

public sealed class ContextCallback<T>(IContext context, bool onlyBind, Action<T> callback)
    : ContextCallbackBase(typeof(T), context, onlyBind)
{
    private Action<T>? _callback = callback;

    protected override void OnStopResolving() => _callback = null;

    protected override void OnObjectReady(object obj)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke((T)obj);
    }
}

/// <summary>Waits for a service whose type is known only at run time.</summary>
public sealed class ContextCallback(IContext context, Type type, bool onlyBind, Action<object> callback)
    : ContextCallbackBase(type, context, onlyBind)
{
    private Action<object>? _callback = callback;

    protected override void OnStopResolving() => _callback = null;

    protected override void OnObjectReady(object obj)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke(obj);
    }
}
