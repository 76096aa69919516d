using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Gives an image or a text a colour of the theme.</summary>
public abstract class ThemedColorBase : ThemedComponent
{
    [Authored] public string Key = "";

    /// <summary>If none is set: the first one on this object or below.</summary>
    [Authored] public Visual? Graphic;

    /// <summary>Otherwise the graphic stays as transparent as it is.</summary>
    [Authored] public bool UseAlpha = true;

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Graphic ??= Node.GetBelow<Visual>();

    protected override void OnApply()
    {
        if (Graphic is null) World.Log.Error("[ThemeManager] ThemedColor. Try Apply without graphic object");
        else Graphic.ApplyColor(Key, UseAlpha);
    }
}

[PackSafe]
public class ThemedColorCommon : ThemedColorBase;

internal static class ThemedVisuals
{
    /// <summary>A key that no theme knows leaves everything as it is.</summary>
    public static void ApplyColor(this Visual? graphic, string key, bool useAlpha)
    {
        if (graphic is null || !ThemeManager.GetColorStatic(key, out var color)) return;
        graphic.Color = useAlpha ? color : color.WithAlpha(graphic.Color.A);
    }

    public static bool ApplySprite(this Image? image, string key, bool usePPU)
    {
        if (image is null || !ThemeManager.GetSpriteExtendedStatic(key, out var sprite, out var multiplier)) return false;
        image.Picture = sprite;
        if (usePPU) image.BorderScale = multiplier == 0 ? 1 : 1 / multiplier;
        return true;
    }
}
