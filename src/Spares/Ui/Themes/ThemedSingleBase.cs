using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Applies a value of the theme to one component.</summary>
public abstract class ThemedSingleBase<T> : ThemedComponent
    where T : Component
{
    /// <summary>Component that gets the value. By default, the one on the same node.</summary>
    [Authored]
    private T? _target;

    /// <summary>Whether the default component is searched among the children too.</summary>
    [Authored]
    private bool _findInChildren;

    [Authored]
    public string Key { get; set; } = "";
    public T? Target => _target;

    protected override void OnInitialize() => _target ??= _findInChildren ? Node.GetBelow<T>() : Node.Get<T>();
}
