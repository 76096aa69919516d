using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Ends pictures that were made at run time and belong to one image alone.</summary>
public static class ImageExt
{
    public static void DestroySprite(this Image? image)
    {
        if (!image.IsAlive()) return;
        image.Picture.DestroyWithTexture();
        image.Picture = null;
    }
}

public static class SpriteExt
{
    /// <summary>The picture shows nowhere any more, and its pixels are released.</summary>
    public static void DestroyWithTexture(this Picture? sprite) => sprite?.Dispose();
}
