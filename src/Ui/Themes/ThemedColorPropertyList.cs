using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets colours of components by the name of their property, such as the two colours of a gradient.</summary>
[PackSafe]
public sealed class ThemedColorPropertyList : ThemedComponent
{
    /// <summary>
    /// Node whose components get the colours, as far as they have a property of that name. If null, the component's own
    /// node.
    /// </summary>
    [Authored]
    private Node? _target;

    [Authored]
    private List<ThemedColorProperty> _properties = [];

    protected override void OnApply()
    {
        foreach (var property in _properties)
        {
            if (!ThemeManager.GetColorStatic(property.Key, out var color))
                continue;
            foreach (var component in (_target ?? Node).Components)
                Fields.Set(component, property.Name, color);
        }
    }
}

public sealed class ThemedColorProperty
{
    [Authored]
    public string Key = "";

    [Authored]
    public string Name = "";
}
