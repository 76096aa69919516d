using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets colours that are not "the" colour of a graphic, such as the ends of a gradient, by the names that templates use.</summary>
[PackSafe]
public sealed class ThemedColorPropertyList : ThemedComponent
{
    /// <summary>Whatever sits on this object and has a colour of that name takes it. If none is set: the own object.</summary>
    [Authored] private Node? _target;
    [Authored] private List<ThemedColorProperty> _properties = [];

    protected override void OnApply()
    {
        foreach (var property in _properties)
        {
            if (!ThemeManager.GetColorStatic(property.Key, out var color)) continue;
            foreach (var component in (_target ?? Node).Components) Fields.Set(component, property.Name, color);
        }
    }
}

public sealed class ThemedColorProperty
{
    [Authored] public string Key = "";
    [Authored] public string Name = "";
}
