/*
 * Applies theme values to many targets from one component, where each element pairs a target with
 * its key. ThemedComponent decides when the theme has to be applied and calls OnApply, which
 * passes the elements one by one to the Apply overload of the subclass. An element with no target
 * or an unknown key changes nothing, so the target keeps its present look or state.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Base class for components that apply the theme to a list of elements.</summary>
public abstract class ThemedListBase<T> : ThemedComponent
{
    [Authored]
    private List<T> _elements = [];

    public IReadOnlyList<T> Elements => _elements;

    public void Add(T? element)
    {
        if (element is null)
            return;
        _elements.Add(element);
        // An element added while the node is inactive is only stored, and gets its values when
        // OnApply next runs.
        if (Node.ActiveInTree)
            Apply(element);
    }

    /// <summary>
    /// Elements that are record structs are compared by value, so an equal copy is enough to remove
    /// the first match. The target keeps the values it already received.
    /// </summary>
    public void Remove(T element) => _elements.Remove(element);

    protected abstract void Apply(T element);

    protected override void OnApply()
    {
        // Runs in list order, so if two elements have the same target, the later one wins.
        foreach (var element in _elements)
            Apply(element);
    }
}

public record struct ThemedColorData(
    [property: Authored] Visual? Graphic,
    [property: Authored] bool UseAlpha,
    [property: Authored] string Key
);

public record struct ThemedSpriteData(
    [property: Authored] Image? Image,
    [property: Authored] bool IsSetNativeSize,
    [property: Authored] bool UsePPU,
    [property: Authored] string Key
);

public record struct ThemedStateData([property: Authored] Node? Object, [property: Authored] string Key);

public record struct ThemedComponentStateData(
    [property: Authored] Component? Component,
    [property: Authored] string Key
);

[PackSafe]
public sealed class ThemedColorList : ThemedListBase<ThemedColorData>
{
    protected override void Apply(ThemedColorData element) => element.Graphic.ApplyColor(element.Key, element.UseAlpha);
}

[PackSafe]
public sealed class ThemedSpriteList : ThemedListBase<ThemedSpriteData>
{
    protected override void Apply(ThemedSpriteData element)
    {
        // The size is fitted only after a picture was really set. ApplySprite returns false for a
        // null image, which is why the image cannot be null in the next line.
        if (element.Image.ApplySprite(element.Key, element.UsePPU) && element.IsSetNativeSize)
            element.Image!.FitToPicture();
    }
}

/// <summary>Shows or hides nodes, depending on the theme.</summary>
[PackSafe]
public sealed class ThemedStateList : ThemedListBase<ThemedStateData>
{
    protected override void Apply(ThemedStateData element)
    {
        // The result must be checked as well as the state: for an unknown key state is false, and
        // using it would hide the node.
        if (element.Object is { } node && ThemeManager.GetStateStatic(element.Key, out var state))
            node.Active = state;
    }
}

/// <summary>Enables or disables components, depending on the theme.</summary>
[PackSafe]
public sealed class ThemedComponentStateList : ThemedListBase<ThemedComponentStateData>
{
    protected override void Apply(ThemedComponentStateData element)
    {
        if (element.Component is { } component && ThemeManager.GetStateStatic(element.Key, out var state))
            component.Enabled = state;
    }
}
