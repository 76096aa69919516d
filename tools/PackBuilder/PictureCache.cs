using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace KivoChess.PackBuilder;

/// <summary>
/// Converts drawings to image files and caches them, because this takes nearly all of the time for building packs. A
/// picture is drawn again if its source, its size or this program has changed.
/// </summary>
public sealed class PictureCache(string folder)
{
    private const int JpegQuality = 90;

    private static readonly string _programVersion = typeof(PictureCache).Module.ModuleVersionId.ToString();
    private readonly ConcurrentDictionary<string, bool> _used = new();

    /// <param name="scale">Pixels for each unit of the drawing.</param>
    public byte[] Png(string file, float scale) => Png(file, _ => scale);

    public byte[] PngOfWidth(string file, int width) => Png(file, picture => width / picture.CullRect.Width);

    /// <param name="key">Text that changes whenever the picture would look different.</param>
    /// <param name="isJpeg">Whether to return a JPEG file, which is smaller and has no transparency.</param>
    public byte[] GetOrDraw(string key, int width, int height, Action<SKCanvas> draw, bool isJpeg = false)
    {
        var name =
            Convert.ToHexStringLower(
                SHA256.HashData(Encoding.UTF8.GetBytes($"{_programVersion} {width} {height} {key}"))
            ) + (isJpeg ? ".jpg" : ".png");
        _used[name] = true;
        var path = Path.Combine(folder, name);
        if (File.Exists(path))
            return File.ReadAllBytes(path);

        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        draw(surface.Canvas);
        using var image = surface.Snapshot();
        using var data = isJpeg
            ? image.Encode(SKEncodedImageFormat.Jpeg, JpegQuality)
            : image.Encode(SKEncodedImageFormat.Png, 100);
        var content = data.ToArray();
        // Another build may run at the same time. Each one therefore writes a temporary file and renames it when it is
        // complete.
        Directory.CreateDirectory(folder);
        var draft = $"{path}.{Guid.NewGuid():N}";
        File.WriteAllBytes(draft, content);
        File.Move(draft, path, overwrite: true);
        return content;
    }

    public void DeleteUnused()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder, "*.png").Concat(Directory.GetFiles(folder, "*.jpg")))
            if (!_used.ContainsKey(Path.GetFileName(file)))
                File.Delete(file);
    }

    private byte[] Png(string file, Func<SKPicture, float> scaleOf)
    {
        var drawing = File.ReadAllText(file);
        try
        {
            var picture = Drawing.Read(drawing);
            var (scale, bounds) = (scaleOf(picture), picture.CullRect);
            return GetOrDraw(
                drawing,
                (int)MathF.Ceiling(bounds.Width * scale - 0.01f),
                (int)MathF.Ceiling(bounds.Height * scale - 0.01f),
                canvas =>
                {
                    canvas.Scale(scale);
                    canvas.DrawPicture(picture, -bounds.Left, -bounds.Top);
                }
            );
        }
        catch (Exception problem) when (problem is InvalidDataException or System.Xml.XmlException)
        {
            throw new BuildMistake(file, problem.Message);
        }
    }
}
