using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Disposes pictures that were created at run time and belong to only one image.</summary>
public static class ImageExt
{
    public static void DestroySprite(this Image? image)
    {
        if (!image.IsAlive())
            return;
        image.Picture.DestroyWithTexture();
        image.Picture = null;
    }
}

public static class SpriteExt
{
    /// <summary>Releases the pixels of the picture. It must not be shown any more.</summary>
    public static void DestroyWithTexture(this Picture? sprite) => sprite?.Dispose();
}
