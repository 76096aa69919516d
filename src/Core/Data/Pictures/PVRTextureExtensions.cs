using KivoChess.Engine;

namespace KivoChess.Core;

public static class PVRTextureExtensions
{
    /// <summary>The picture as visuals show it. The colour space of the file plays no part: everything is mixed as it is stored.</summary>
    /// <exception cref="InvalidDataException">A block holds what its format does not know.</exception>
    public static Picture LoadIntoTexture(this PVRImage image) => Picture.FromPixels(image.Width, image.Height, image.Decode());
}
