using KivoChess.Engine;

namespace KivoChess.Core;

public static class PVRTextureExtensions
{
    /// <summary>
    /// Decodes the image into a picture. Ignores the colour space of the file, because the game draws colours as they
    /// are stored.
    /// </summary>
    /// <exception cref="InvalidDataException">A block contains invalid data.</exception>
    public static Picture LoadIntoTexture(this PVRImage image) =>
        Picture.FromPixels(image.Width, image.Height, image.Decode());

    /// <summary>
    /// Decodes the image on another thread, because a megapixel takes about 50 milliseconds. Calls <paramref
    /// name="done"/> on the main thread in a later frame, with null if the image is damaged.
    /// </summary>
    public static void LoadIntoTexture(this PVRImage image, Action<Picture?> done)
    {
        var world = World.Current;
        world.RegisterTask(
            Task.Run(() =>
            {
                Picture? picture = null;
                try
                {
                    picture = image.LoadIntoTexture();
                }
                catch (InvalidDataException problem)
                {
                    world.Log.Warn($"A downloaded picture is damaged: {problem.Message}");
                }
                world.Post(() => done(picture));
            })
        );
    }
}
