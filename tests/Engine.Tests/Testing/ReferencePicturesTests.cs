/*
 * Checks ReferencePictures on drawn text, on stored files and on a simple circle. Compare takes
 * two bitmaps and returns a marked picture together with the number of pixels that differ
 * noticeably. FindDifference compares a picture with the file of its name in a folder and returns
 * null if there is nothing to report; its last argument decides which files it may write. The
 * first two tests draw through the renderer of a TestRun, while the last draws directly with
 * SkiaSharp.
 */
using SkiaSharp;

namespace KivoChess.Engine.Tests.Testing;

/// <summary>
/// The comparison with stored pictures ignores how edges are smoothed. It must still notice changed text.
/// </summary>
public sealed class ReferencePicturesTests
{
    private const string Text = "Your rival moves the queen";

    [Theory]
    [InlineData(Text, "regular", 0.1f, false)]
    [InlineData(Text, "regular", 1, true)]
    [InlineData(Text, "medium", 0, true)]
    [InlineData("Your rival loses the queen", "regular", 0, true)]
    [InlineData("Your rival moves the queer", "regular", 0, true)]
    public void The_comparison_notices_moved_and_changed_text(string text, string font, float moved, bool noticed)
    {
        using var run = TestRun.Start(_ => { }, DeviceProfile.PhoneShort);
        var page = new Box("Page");
        page.Add<Canvas>();
        var label = new Box("Line", page) { ExtraSize = new(300, 40) }.Add<Label>();
        label.Color = Color.Parse("#64748B");
        // The reference has the same words, weight and position in each row, so a row differs from
        // it only in what it names. Both pictures use the same label, one after the other.
        using var before = Draw(Text, "regular", 0);
        using var after = Draw(text, font, moved);
        using var marked = ReferencePictures.Compare(before, after, out var count);
        Assert.Equal(noticed, count > 0);

        SKBitmap Draw(string words, string weight, float at)
        {
            label.Text = words;
            label.Font = run.World.Assets.Load<FontStyle>("fonts/" + weight);
            label.Margins = new() { Left = at };
            // The renderer's picture is released when Draw returns. The bitmap made from it
            // belongs to the caller.
            using var picture = run.World.Renderer.TakePicture(page, 750, 1334, Color.White);
            return SKBitmap.FromImage(picture.Pixels!);
        }
    }

    [Theory]
    [InlineData("", false, false)]
    [InlineData("1", false, true)]
    [InlineData("other,new", true, false)]
    [InlineData("other,old", false, true)]
    public void Only_different_pictures_are_replaced_and_only_named_ones_are_added(
        string keep,
        bool isNewAdded,
        bool isOldReplaced
    )
    {
        using var run = TestRun.Start(_ => { }, DeviceProfile.PhoneShort);
        var folder = Directory.CreateTempSubdirectory("kivo-pictures").FullName;
        using var before = Draw(Color.White);
        using var now = Draw(Color.Black);
        var same = before.ToPng();
        // Both stored files are white. "same" is later compared with a white picture and "old"
        // with a black one.
        File.WriteAllBytes(Path.Combine(folder, "same.png"), same);
        File.WriteAllBytes(Path.Combine(folder, "old.png"), same);

        // A picture without a stored file is not reported as a difference, whether or not it is
        // added.
        Assert.Null(ReferencePictures.FindDifference("new", now, folder, keep));
        Assert.Equal(isNewAdded, File.Exists(Path.Combine(folder, "new.png")));
        Assert.Null(ReferencePictures.FindDifference("same", before, folder, keep));
        // With "1" a different picture is replaced without being named, but a new one is not
        // added. With a list of names only those are written, so "other,new" leaves "old"
        // unchanged and its difference is reported.
        Assert.Equal(isOldReplaced, ReferencePictures.FindDifference("old", now, folder, keep) is null);
        // The file itself must agree with the result: its bytes change exactly when no difference
        // is reported.
        Assert.Equal(isOldReplaced, !same.SequenceEqual(File.ReadAllBytes(Path.Combine(folder, "old.png"))));
        Directory.Delete(folder, recursive: true);

        Picture Draw(Color color) => run.World.Renderer.TakePicture(new Box("Page"), 20, 20, color);
    }

    [Theory]
    [InlineData(0.5f, 0, 0)] // half a pixel changes only how the edge is smoothed
    [InlineData(3, 0, 20)]
    [InlineData(0, 40, 100)]
    public void The_comparison_marks_pixels_that_moved_or_changed_their_colour(float moved, byte darker, int least)
    {
        using var before = Draw(0, 0);
        using var after = Draw(moved, darker);
        using var marked = ReferencePictures.Compare(before, after, out var count);
        // A row with 0 demands that no pixel is counted. The other numbers are lower limits well
        // below the real effect: the circle covers about 314 pixels, and a darker one must give at
        // least 100.
        Assert.True(least == 0 ? count == 0 : count >= least, $"{count} pixels");
        // Neither picture contains pure red, so each red pixel in the result is a mark.
        Assert.Equal(count, marked.Pixels.Count(color => color == SKColors.Red));

        static SKBitmap Draw(float moved, byte darker)
        {
            var bitmap = new SKBitmap(40, 40);
            using var canvas = new SKCanvas(bitmap);
            // Only the red part gets darker, for example from 200 to 160, while the circle stays
            // in place.
            using var paint = new SKPaint { IsAntialias = true, Color = new((byte)(200 - darker), 100, 50) };
            canvas.Clear(SKColors.White);
            canvas.DrawCircle(18 + moved, 20, 10, paint);
            return bitmap;
        }
    }
}
