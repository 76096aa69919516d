using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets the colour of an image or text from the theme.</summary>
public abstract class ThemedColorBase : ThemedComponent
{
    [Authored]
    public string Key = "";

    /// <summary>Visual that gets the colour. If null, the first one on this node or below it is used.</summary>
    [Authored]
    public Visual? Graphic;

    /// <summary>Whether to use the transparency of the theme's colour. Otherwise the visual keeps its own.</summary>
    [Authored]
    public bool UseAlpha = true;

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Graphic ??= Node.GetBelow<Visual>();

    protected override void OnApply()
    {
        if (Graphic is null)
            World.Log.Error("[ThemeManager] ThemedColor. Try Apply without graphic object");
        else
            Graphic.ApplyColor(Key, UseAlpha);
    }
}

[PackSafe]
public class ThemedColorCommon : ThemedColorBase;

internal static class ThemedVisuals
{
    /// <summary>Sets the colour of a visual from the theme. Does nothing if no theme has the key.</summary>
    public static void ApplyColor(this Visual? graphic, string key, bool useAlpha)
    {
        if (graphic is null || !ThemeManager.GetColorStatic(key, out var color))
            return;
        graphic.Color = useAlpha ? color : color.WithAlpha(graphic.Color.A);
    }

    public static bool ApplySprite(this Image? image, string key, bool usePPU)
    {
        if (image is null || !ThemeManager.GetSpriteExtendedStatic(key, out var sprite, out var multiplier))
            return false;
        image.Picture = sprite;
        if (usePPU)
            image.BorderScale = multiplier == 0 ? 1 : 1 / multiplier;
        return true;
    }
}
