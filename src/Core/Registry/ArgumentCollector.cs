namespace KivoChess.Core;

/// <summary>
/// Waits for one service for each parameter of a constructor or callback, and passes them on together once all are
/// available.
/// </summary>
internal sealed class ArgumentCollector : IStoppable
{
    private readonly object[] _values;
    private readonly IDependencyHandler?[] _pending;
    private Action<object[]>? _complete;
    private int _missingCount;

    public ArgumentCollector(IContext context, Type[] types, bool onlyBind, Action<object[]> complete)
    {
        _values = new object[types.Length];
        _pending = new IDependencyHandler?[types.Length];
        _missingCount = types.Length;
        _complete = complete;
        for (var i = 0; i < types.Length && _complete is not null; i++)
        {
            var slot = i;
            _pending[slot] = new ContextDependency(context, types[slot], onlyBind);
            _pending[slot]!.Resolve((_, value) => SetArgument(slot, value));
        }
        CompleteIfReady();
    }

    public void Stop()
    {
        _complete = null;
        for (var i = _pending.Length - 1; i >= 0; i--)
            _pending[i]?.Stop();
    }

    private void SetArgument(int slot, object value)
    {
        if (_values[slot] is not null)
            return;
        _values[slot] = value;
        _missingCount--;
        CompleteIfReady();
    }

    private void CompleteIfReady()
    {
        if (_missingCount > 0 || _complete is not { } complete)
            return;
        Stop();
        complete(_values);
    }
}

/// <summary>Waits for several services and passes them to a callback, one for each of its parameters.</summary>
public sealed class DelegateContextCallback : IStoppable
{
    private readonly ArgumentCollector _wait;

    public DelegateContextCallback(IContext context, Delegate target, bool onlyBind)
    {
        var types = target.Method.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
        _wait = new(context, types, onlyBind, values => target.DynamicInvoke(values));
    }

    public void Stop() => _wait.Stop();
}
