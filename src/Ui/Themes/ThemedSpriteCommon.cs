using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Sets the picture of an image from the theme.</summary>
public abstract class ThemedSpriteBase : ThemedComponent
{
    [Authored]
    public string Key = "";

    /// <summary>Image that gets the picture. If null, the first one on this node or below it is used.</summary>
    [Authored]
    public Image? Image;

    /// <summary>Whether the theme also sets how wide the borders of a sliced picture are drawn.</summary>
    [Authored]
    public bool UsePPU;

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Image ??= Node.GetBelow<Image>();

    protected override void OnApply()
    {
        if (Image is null)
            World.Log.Error("[ThemeManager] ThemedSprite. Try Apply without image");
        else
            Image.ApplySprite(Key, UsePPU);
    }
}

[PackSafe]
public class ThemedSpriteCommon : ThemedSpriteBase;
