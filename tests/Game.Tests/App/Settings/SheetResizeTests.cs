/*
 * Walks through the consent page, the settings and their subpages in one run and resizes the
 * window at each stop. Pull does the common work: it changes the size while a card may still be
 * moving, waits, then measures the card and its background at each size with OnScreen and
 * Contains. PullSheet adds a comparison with the places that the first sheet left in _sheets. The
 * steps build on each other, since each tap needs the screen that the steps before it left open.
 */
using System.Numerics;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Resizes the window while sheets, messages and the pages of the simulated device, such as the privacy page, are open
/// or just opening.
/// </summary>
public sealed class SheetResizeTests : IDisposable
{
    private const string Groups = SettingsPlayer.Groups;
    private const float TolerancePixels = 1;
    private const float MaxOverlapPixels = 50;

    /// <summary>
    /// Pull goes through these in order, so the tap that follows it happens in the last one, 1366
    /// by 740, unless Look has set another size.
    /// </summary>
    private static readonly Vector2[] _sizes =
    [
        new(1920, 1050),
        new(800, 600),
        new(900, 1400),
        new(2560, 1050),
        new(1000, 1000),
        new(560, 800),
        new(679, 716), // half the screen of a laptop
        new(480, 600),
        new(1024, 740),
        new(3840, 2130),
        new(1366, 740),
    ];

    /// <summary>
    /// Keyed by the size that was asked for. xUnit creates a new instance for each InlineData row,
    /// so places found in one language are not compared with those of the other.
    /// </summary>
    private readonly Dictionary<Vector2, Rect> _sheets = [];
    private TestRun _run = null!;

    public void Dispose() => _run?.Dispose();

    [Theory]
    [InlineData("en", false)]
    [InlineData("ar", true)]
    public void Sheets_stay_complete_and_their_background_fills_the_window(string language, bool dark)
    {
        _run = TestRun.Start<ChessApp>(DeviceProfile.Tablet, options: new() { Language = language, Dark = dark });
        MatchPlayer.SkipLesson();
        _run.Frames(2);
        var (sheet, picture) = (OnScreen("Consent/Safe/Page"), OnScreen("Consent/Safe/Hero"));
        // Pixels count upwards here: with the picture's bottom at 400 and the sheet's top at 430
        // the overlap is 30 and passes, while a gap between them gives a negative number and
        // fails.
        Assert.InRange(sheet.Top - picture.Bottom, 1, MaxOverlapPixels); // only the sheet's round corners cover it
        Pull("Consent/Safe/Page", "Consent", "Answers/Yes", "Answers/No");
        Look("welcome", 2560, 1050);
        _run.Tap("Answers/More");
        Pull("Page/Safe", "Page", "Header/Back");
        _run.Back();
        _run.Tap("Answers/Yes");
        _run.Until(() => _run.Scene == "Menu");

        _run.Tap("Safe/Settings");
        PullSheet(
            "Settings/Frame/Sheet",
            "Settings/Back",
            Groups + "Game/Board",
            Groups + "Privacy/Rights",
            "Sheet/Safe/Done"
        );
        _run.Tap(Groups + "Help/Help");
        PullSheet("Page/Safe", "Settings/Back", "Header/Back");
        _run.Back();
        _run.Tap(Groups + "Privacy/Preferences");
        PullSheet("Records/Safe", "Settings/Back", "Header/Back", "Choice/Keep", "Pages/Delete");
        Look("my-data", 480, 600);
        _run.Back();
        _run.Tap(Groups + "Help/About");
        PullSheet("About/Frame/Sheet", "About/Back", "Law/Licences", "Content/Back");
        _run.Back();
        _run.Tap(Groups + "Game/Board");
        PullSheet(
            "BoardSetup/Frame/Sheet",
            "BoardSetup/Back",
            "Moves/PossibleMoves/Switch",
            "BoardSetup/Frame/Sheet/Safe/Done"
        );
        _run.Tap("BoardSetup/Frame/Sheet/Safe/Done");
        SmallMessage.Open(_run);
        Pull("AlertPopup/Frame/Card", "AlertPopup/Back", "Card/Button1");
    }

    /// <summary>
    /// Also checks that all sheets have the same upper edge, because they look like pages of a single sheet.
    /// </summary>
    private void PullSheet(string sheet, string ground, params string[] buttons) =>
        Pull(sheet, ground, buttons, (size, place) =>
        {
            // The first sheet at a size only records its place. Later ones must match its top,
            // left and width; the height is left out of the comparison.
            if (_sheets.TryAdd(size, place))
                return;
            Assert.True(
                MathF.Abs(_sheets[size].Top - place.Top) < TolerancePixels
                    && MathF.Abs(_sheets[size].Left - place.Left) < TolerancePixels
                    && MathF.Abs(_sheets[size].Width - place.Width) < TolerancePixels,
                $"{sheet} has another place"
            );
        });

    private void Pull(string card, string ground, params string[] buttons) =>
        Pull(card, ground, buttons, static (_, _) => { });

    /// <summary>Resizes the window during the card's animation and after it.</summary>
    private void Pull(string card, string ground, string[] buttons, Action<Vector2, Rect> check)
    {
        // One frame per size puts the resizes into the opening animation. Nothing is checked yet,
        // because a moving card may still lie partly outside the window.
        foreach (var size in _sizes)
        {
            _run.Resize(size.X, size.Y);
            _run.Frames(1);
        }
        _run.Seconds(1);
        foreach (var size in _sizes)
        {
            _run.Resize(size.X, size.Y);
            var window = new Rect(0, 0, _run.World.Screen.Pixels.X, _run.World.Screen.Pixels.Y);
            var (place, dark) = (OnScreen(card), OnScreen(ground));
            // The two checks run in opposite directions: the background may reach beyond the
            // window, the card may not.
            Assert.True(Contains(dark, window), $"{ground} leaves a part of the window {size} free: {dark}");
            Assert.True(Contains(window, place), $"{card} is cut off in the window {size}: {place}");
            foreach (var button in buttons)
                Assert.True(_run.CanTap(button), $"{button} cannot be reached in the window {size}");
            check(size, place);
        }
    }

    private void Look(string name, float width, float height)
    {
        _run.Resize(width, height);
        // Size and first system language are part of the name, so each language has its own
        // picture, such as welcome-2560x1050-en.
        _run.ComparePicture($"{name}-{width}x{height}-{_run.World.SystemSettings.Languages[0]}");
    }

    private Rect OnScreen(string path)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        _run.Find<Box>(path).Corners(corners);
        // Corners 0 and 2 are taken as opposite ones. Min and Max sort them, so the result does
        // not depend on which of the two is lower or further left.
        var (one, other) = (_run.World.Camera.ToPixels(corners[0]), _run.World.Camera.ToPixels(corners[2]));
        var (low, high) = (Vector2.Min(one, other), Vector2.Max(one, other));
        return Rect.Between(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>
    /// Each side may miss by one pixel, which absorbs rounding: a card that ends at 800.6 still
    /// counts as inside a window that is 800 wide.
    /// </summary>
    private static bool Contains(Rect outer, Rect inner) =>
        outer.Left <= inner.Left + TolerancePixels
        && outer.Bottom <= inner.Bottom + TolerancePixels
        && outer.Right >= inner.Right - TolerancePixels
        && outer.Top >= inner.Top - TolerancePixels;
}
