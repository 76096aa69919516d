using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Compares pictures with the stored ones in the test project's folder Pictures. Saves the results of test runs in
/// TestResults.
/// </summary>
internal static class ReferencePictures
{
    /// <summary>
    /// Resolution of the stored pictures: high enough to check each line, and low enough for small files.
    /// </summary>
    public const int PixelsPerUnit = 2;

    /// <summary>Maximum difference of a colour value, out of 255. Other processors cause smaller differences.</summary>
    private const int Tolerance = 24;

    private const string HowToKeep = "If it should look like this from now on: KEEP_PICTURES=1 dotnet test";

    private static readonly string Project = ProjectFolder();

    /// <summary>
    /// Returns what has changed, or null. If something has changed, saves the new picture and the difference. The
    /// environment variable KEEP_PICTURES says which pictures are stored instead.
    /// </summary>
    public static string? FindDifference(string name, Picture now) =>
        FindDifference(
            name,
            now,
            Path.Combine(Project, "Pictures"),
            Environment.GetEnvironmentVariable("KEEP_PICTURES") ?? ""
        );

    /// <param name="keep">
    /// "1" to replace all stored pictures that differ, or the names of the pictures to store, separated by commas. Only
    /// a name adds a new picture, because most screens need none.
    /// </param>
    internal static string? FindDifference(string name, Picture now, string folder, string keep)
    {
        var kept = Path.Combine(folder, $"{name}.png");
        if (keep.Split(',').Contains(name))
            return Store();
        if (!File.Exists(kept))
        {
            Save(name, now);
            return null;
        }
        var difference = DescribeDifference(name, now, kept);
        return difference is null || keep != "1" ? difference : Store();

        string? Store()
        {
            Write(kept, now.ToPng());
            return null;
        }
    }

    private static string? DescribeDifference(string name, Picture now, string kept)
    {
        using var before = SKBitmap.Decode(kept);
        using var after = SKBitmap.FromImage(now.Pixels!);
        if (before.Width != after.Width || before.Height != after.Height)
            return $"The picture '{name}' is {after.Width} x {after.Height} and was {before.Width} x "
                + $"{before.Height}: {Save(name, now)}. {HowToKeep}";
        using var difference = Compare(before, after, out var count);
        if (count == 0)
            return null;
        using var marked = difference.Encode(SKEncodedImageFormat.Png, 100);
        return $"The picture '{name}' differs in {count} pixels: {Save(name, now)}, "
            + $"{SaveResult($"{name}.difference.png", marked.ToArray())}. {HowToKeep}";
    }

    public static string Save(string name, Picture picture) => SaveResult($"{name}.png", picture.ToPng());

    public static string Save(string name, string text) =>
        SaveResult($"{name}.txt", System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Marks different pixels in red on a faded copy of the new picture. A pixel is different if its colour is outside
    /// the range of colours around the same position in the other picture. So edges may be smoothed differently, but
    /// nothing may appear, disappear or move.
    /// </summary>
    internal static SKBitmap Compare(SKBitmap before, SKBitmap after, out int count)
    {
        var (old, now) = (before.Pixels, after.Pixels);
        var marked = new SKColor[now.Length];
        count = 0;
        for (var i = 0; i < now.Length; i++)
        {
            var same =
                old[i] == now[i]
                || MatchesNeighbours(old[i], now, i, after.Width) && MatchesNeighbours(now[i], old, i, after.Width);
            if (!same)
                count++;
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
                high = new(
                    Math.Max(high.Red, near.Red),
                    Math.Max(high.Green, near.Green),
                    Math.Max(high.Blue, near.Blue)
                );
            }
        }
        return Between(color.Red, low.Red, high.Red)
            && Between(color.Green, low.Green, high.Green)
            && Between(color.Blue, low.Blue, high.Blue);

        static bool Between(int part, int low, int high) => part >= low - Tolerance && part <= high + Tolerance;
    }

    /// <summary>
    /// Saves a file and returns its path. If the folder cannot be written, returns the reason instead, because no test
    /// depends on the file.
    /// </summary>
    private static string SaveResult(string file, byte[] content)
    {
        try
        {
            return Write(Path.Combine(Project, "TestResults", file), content);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return problem.Message;
        }
    }

    private static string Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
        return path;
    }

    /// <summary>Returns the test project's folder. Tests run somewhere below it.</summary>
    private static string ProjectFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (folder.EnumerateFiles("*.csproj").Any())
                return folder.FullName;
        return AppContext.BaseDirectory;
    }
}
