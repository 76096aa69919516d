using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Pictures that a test project keeps in its folder Pictures, and what runs of its tests leave in TestResults.
/// </summary>
internal static class KeptPictures
{
    /// <summary>Enough to judge every line, and small enough to keep.</summary>
    public const int PixelsPerUnit = 2;
    /// <summary>Of 255. Less than this comes from another processor, not from another look.</summary>
    private const int Tolerance = 24;

    private const string HowToKeep = "If it should look like this from now on: KEEP_PICTURES=1 dotnet test";

    private static readonly string Project = ProjectFolder();

    /// <summary>What is wrong, or null. The new picture and the difference are saved then.</summary>
    public static string? FindDifference(string name, Picture now)
    {
        var kept = Path.Combine(Project, "Pictures", $"{name}.png");
        if (Environment.GetEnvironmentVariable("KEEP_PICTURES") is { Length: > 0 })
        {
            Write(kept, now.ToPng());
            return null;
        }
        if (!File.Exists(kept))
        {
            Save(name, now);
            return null;
        }
        using var before = SKBitmap.Decode(kept);
        using var after = SKBitmap.FromImage(now.Pixels!);
        if (before.Width != after.Width || before.Height != after.Height)
            return $"The picture '{name}' is {after.Width} x {after.Height} and was {before.Width} x {before.Height}: {Save(name, now)}. {HowToKeep}";
        using var difference = Compare(before, after, out var count);
        if (count == 0) return null;
        using var marked = difference.Encode(SKEncodedImageFormat.Png, 100);
        return $"The picture '{name}' differs in {count} pixels: {Save(name, now)}, {SaveResult($"{name}.difference.png", marked.ToArray())}. {HowToKeep}";
    }

    public static string Save(string name, Picture picture) => SaveResult($"{name}.png", picture.ToPng());
    public static string Save(string name, string text) => SaveResult($"{name}.txt", System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Marks, in red on the faded new picture, every pixel whose colour lies outside of what the other picture has around that
    /// place. So edges may be smoothed in another way, but nothing may come, go or move.
    /// </summary>
    internal static SKBitmap Compare(SKBitmap before, SKBitmap after, out int count)
    {
        var (old, now) = (before.Pixels, after.Pixels);
        var marked = new SKColor[now.Length];
        count = 0;
        for (var i = 0; i < now.Length; i++)
        {
            var same = old[i] == now[i] || MatchesNeighbours(old[i], now, i, after.Width) && MatchesNeighbours(now[i], old, i, after.Width);
            if (!same) count++;
            marked[i] = same ? new(Faded(now[i].Red), Faded(now[i].Green), Faded(now[i].Blue)) : SKColors.Red;
        }
        return new(after.Width, after.Height) { Pixels = marked };

        static byte Faded(byte part) => (byte)(192 + part / 4);
    }

    private static bool MatchesNeighbours(SKColor color, SKColor[] picture, int at, int width)
    {
        var (low, high) = (SKColors.White, SKColors.Empty);
        var (x, height) = (at % width, picture.Length / width);
        for (var row = Math.Max(at / width - 1, 0); row <= Math.Min(at / width + 1, height - 1); row++)
        {
            for (var column = Math.Max(x - 1, 0); column <= Math.Min(x + 1, width - 1); column++)
            {
                var near = picture[row * width + column];
                low = new(Math.Min(low.Red, near.Red), Math.Min(low.Green, near.Green), Math.Min(low.Blue, near.Blue));
                high = new(Math.Max(high.Red, near.Red), Math.Max(high.Green, near.Green), Math.Max(high.Blue, near.Blue));
            }
        }
        return Between(color.Red, low.Red, high.Red) && Between(color.Green, low.Green, high.Green) && Between(color.Blue, low.Blue, high.Blue);

        static bool Between(int part, int low, int high) => part >= low - Tolerance && part <= high + Tolerance;
    }

    /// <summary>No test needs it: where the checkout cannot be written, the answer says so in place of the path.</summary>
    private static string SaveResult(string file, byte[] content)
    {
        try { return Write(Path.Combine(Project, "TestResults", file), content); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return problem.Message; }
    }

    private static string Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
        return path;
    }

    /// <summary>Tests run somewhere below the folder of their project.</summary>
    private static string ProjectFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (folder.EnumerateFiles("*.csproj").Any()) return folder.FullName;
        return AppContext.BaseDirectory;
    }
}
