/*
 * Checks the height of the sheets on a tablet: each ends where its content ends, nothing sticks
 * out above it, and two pages keep the same height while one replaces the other. OpenSettings
 * resizes the window, starts a game and opens the settings, and must come before any measurement.
 * Heights and edges are read from the boxes, while the area above a sheet is judged from the
 * pixels of a picture.
 */
using System.Numerics;
using KivoChess.Engine;
using SkiaSharp;

namespace KivoChess.Game.Tests;

public sealed class SheetHeightTests : IDisposable
{
    private const float Tolerance = 0.5f;

    /// <summary>Maximum contrast of a background with the shadow of a sheet.</summary>
    private const int MaxContrast = 20;
    private const string About = "About/Frame/Sheet";
    /// <summary>
    /// xUnit creates a new object for each test case, so each case has its own run, which Dispose
    /// ends.
    /// </summary>
    private readonly TestRun _run = MatchPlayer.Start(DeviceProfile.Tablet);

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(1366, 768)]
    [InlineData(760, 1040)]
    public void A_sheet_is_as_high_as_its_content_and_no_piece_sticks_out_above_it(float width, float height)
    {
        OpenSettings(width, height);
        AssertFits("Settings/Frame/Sheet", SettingsPlayer.Groups.TrimEnd('/'));
        Assert.InRange(ContrastAbove(_run.Find<Box>("Settings/Frame/Sheet")), 0, MaxContrast);

        _run.Tap(SettingsPlayer.Groups + "Privacy/Preferences");
        _run.Seconds(1);
        AssertFits("Records/Safe", "Records/Safe/Page/List");
        _run.Tap("Pages/Delete"); // shows another row
        AssertFits("Records/Safe", "Records/Safe/Page/List");
    }

    [Fact]
    public void Two_pages_of_a_sheet_have_the_same_height_while_one_replaces_the_other()
    {
        OpenSettings(1366, 768);
        var settings = HeightOf("Settings/Frame/Sheet");
        _run.Tap(SettingsPlayer.Groups + "Help/About");
        // Must follow the tap directly, because Watch measures the first ten frames of the change.
        var about = Watch("Settings/Frame/Sheet", About);
        AssertFits(About, "About/Frame/Sheet/Content/Groups");
        _run.Tap("Law/Terms");
        Assert.True(Watch(About, "Page/Safe") < about);
        _run.Back();
        Assert.Equal(about, Watch("Page/Safe", About), Tolerance);
        _run.Back();
        Assert.Equal(settings, Watch(About, "Settings/Frame/Sheet"), Tolerance);

        // Returns the height at the end.
        float Watch(string from, string to)
        {
            var (before, between) = (HeightOf(from), 0);
            for (var frames = 0; frames < 10; frames++)
            {
                _run.Frames(1);
                Assert.Equal(HeightOf(from), HeightOf(to), Tolerance);
                if (HeightOf(to) != before)
                    between++;
            }
            _run.Seconds(0.5);
            Assert.True(between > 5 && HeightOf(to) != before);
            return HeightOf(to);
        }
    }

    private void OpenSettings(float width, float height)
    {
        _ = _run.World.Window;
        _run.Resize(width, height);
        new MatchPlayer(_run).StartFromMenu();
        _run.Tap("NavBar/Settings");
        _run.Seconds(1);
    }

    private float HeightOf(string sheet) => _run.Find<Box>(sheet).Size.Y;

    /// <summary>
    /// Compares the lower edges in world coordinates, because the two boxes have different parents.
    /// </summary>
    private void AssertFits(string sheet, string content) =>
        Assert.Equal(EdgesOf(_run.Find<Box>(sheet)).Bottom, EdgesOf(_run.Find<Box>(content)).Bottom, 0.01f);

    /// <summary>Returns the contrast of the line above a box, without the ends, where its corners are round.</summary>
    private int ContrastAbove(Box box)
    {
        var size = _run.World.Screen.Pixels;
        using var picture = _run.World.Renderer.TakePicture((int)size.X, (int)size.Y);
        using var pixels = SKBitmap.Decode(picture.ToPng());
        var (rect, corner) = (box.Rect, 30);
        // Leaves out 30 units at each end. A box that is not wider than 60 units would give no
        // pixels, and Max would throw.
        var (left, right) = (ToPixels(rect.Left + corner), ToPixels(rect.Right - corner));
        var shades = Enumerable
            .Range((int)left.X, (int)(right.X - left.X))
            .Select(x => (int)pixels.GetPixel(x, (int)(size.Y - left.Y)).Green)
            .ToList();
        // An even background gives 0, and a piece in front of it raises the difference between the
        // brightest and the darkest pixel.
        return shades.Max() - shades.Min();

        Vector2 ToPixels(float x) =>
            _run.World.Camera.ToPixels(new(Vector2.Transform(new(x, rect.Top + 1), box.ToWorld), 0));
    }

    private static (float Top, float Bottom) EdgesOf(Box box) =>
        (
            Vector2.Transform(new(0, box.Rect.Top), box.ToWorld).Y,
            Vector2.Transform(new(0, box.Rect.Bottom), box.ToWorld).Y
        );
}
