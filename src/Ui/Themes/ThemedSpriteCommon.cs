using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Gives an image a picture of the theme.</summary>
public abstract class ThemedSpriteBase : ThemedComponent
{
    [Authored] public string Key = "";

    /// <summary>If none is set: the first one on this object or below.</summary>
    [Authored] public Image? Image;

    /// <summary>Also takes over how large a sliced picture's borders are drawn.</summary>
    [Authored] public bool UsePPU;

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Image ??= Node.GetBelow<Image>();

    protected override void OnApply()
    {
        if (Image is null) World.Log.Error("[ThemeManager] ThemedSprite. Try Apply without image");
        else Image.ApplySprite(Key, UsePPU);
    }
}

[PackSafe]
public class ThemedSpriteCommon : ThemedSpriteBase;
