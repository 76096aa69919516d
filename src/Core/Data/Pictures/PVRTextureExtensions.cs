using KivoChess.Engine;

namespace KivoChess.Core;

public static class PVRTextureExtensions
{
    /// <summary>The picture as visuals show it. The colour space of the file plays no part: everything is mixed as it is stored.</summary>
    /// <exception cref="InvalidDataException">A block holds what its format does not know.</exception>
    public static Picture LoadIntoTexture(this PVRImage image) => Picture.FromPixels(image.Width, image.Height, image.Decode());

    /// <summary>
    /// The same on another thread, because a megapixel takes some fifty milliseconds. The picture, or null for a damaged one, comes
    /// on the main thread in a later frame.
    /// </summary>
    public static void LoadIntoTexture(this PVRImage image, Action<Picture?> done)
    {
        var world = World.Current;
        world.Awaited(Task.Run(() =>
        {
            Picture? picture = null;
            try { picture = image.LoadIntoTexture(); }
            catch (InvalidDataException problem) { world.Log.Warn($"A downloaded picture is damaged: {problem.Message}"); }
            world.Post(() => done(picture));
        }));
    }
}
