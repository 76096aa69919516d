using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>One component that takes something of the theme.</summary>
public abstract class ThemedSingleBase<T> : ThemedComponent where T : Component
{
    /// <summary>If none is set: the one on this object.</summary>
    [Authored] private T? _target;

    /// <summary>Or, if it has none, the first one below.</summary>
    [Authored] private bool _findInChildren;

    [Authored] public string Key { get; set; } = "";
    public T? Target => _target;

    protected override void OnInitialize() => _target ??= _findInChildren ? Node.GetBelow<T>() : Node.Get<T>();
}
