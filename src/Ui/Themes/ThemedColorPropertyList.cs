using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets colours that are not "the" colour of a graphic, such as the ends of a gradient, by the names that templates use.</summary>
public sealed class ThemedColorPropertyList : ThemedComponent
{
    [Authored] private Component? _target;
    [Authored] private List<ThemedColorProperty> _properties = [];

    protected override void OnApply()
    {
        if (_target is null) return;
        foreach (var property in _properties)
            if (property.Name.Length > 0 && ThemeManager.GetColorStatic(property.Key, out var color)) Fields.Set(_target, property.Name, color);
    }
}

public sealed class ThemedColorProperty
{
    [Authored] public string Key = "";
    [Authored] public string Name = "";
}
