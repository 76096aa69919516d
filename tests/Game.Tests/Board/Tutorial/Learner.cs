/*
 * Drives a new player's first session on top of a TestRun. The constructor stores the
 * configuration, begins the app, answers the consent page and waits for the game scene. Touch and
 * Press then wait until their target is wanted or visible, take a picture and tap, so a caller
 * needs no delays of its own. Told reads the reported events back from the analytics lines.
 * Dispose ends the run and must be called even if a test fails.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Starts the game for the first time, agrees to analytics, and follows the tutorial by touch.</summary>
internal sealed class Learner : IDisposable
{
    /// <summary>
    /// Null turns Look off completely, including its wait and the check of the finger.
    /// </summary>
    private readonly string? _pictures;
    /// <summary>
    /// Raised before use, so the first picture is number 1. An extra Look in the middle shifts the
    /// numbers of all later pictures.
    /// </summary>
    private int _picture;

    /// <summary>
    /// The compiler fills in the name of the calling test method, which is passed on to the run.
    /// </summary>
    public Learner(
        NewModesType type,
        string device = "phone-short",
        string language = "en",
        bool dark = false,
        string? pictures = null,
        [CallerMemberName] string test = ""
    )
    {
        _pictures = pictures;
        Run = TestRun.Start(
            world =>
            {
                // Must be written before the app begins, so that the choice of modes is there from
                // the first start.
                world.Files.Write(
                    Path.Combine(world.Files.Data, "device", "config.json"),
                    JsonSerializer.SerializeToUtf8Bytes(new { ab_newmodes_enabled = (int)type })
                );
                new ChessApp().Begin(world);
            },
            DeviceProfile.Named(device),
            options: new() { Language = language, Dark = dark },
            test: test
        );
        Run.Tap("Consent/Safe/Page/Answers/Yes");
        Run.Until(() => Run.Scene == "Game");
    }

    public TestRun Run { get; }
    /// <summary>
    /// Looked up at each access, not kept, so it is the service of the app that is running now.
    /// </summary>
    public TutorialDataProvider Record => MatchPlayer.Service<TutorialDataProvider>();
    public KivoChessGameGUI Board => Run.World.First<KivoChessGameGUI>()!;

    /// <summary>The square that the tutorial expects to be touched now, or null.</summary>
    public static ChessSquare? Asked =>
        ProjectContext.TryGetInstance<IBoardTutorial>(out var lesson) ? lesson.ClickableSquare : null;

    /// <summary>Events that the tutorial has reported, such as "display 1" and "action 1 continue".</summary>
    public IEnumerable<string> Told =>
        from line in Run.Lines("analytics")
        let json = JsonDocument.Parse(line).RootElement
        let name = json.GetProperty("event").GetString()!
        where name.StartsWith("g_tutorial_", StringComparison.Ordinal)
        let values = json.GetProperty("parameters").EnumerateObject().Select(value => value.Value.ToString())
        select string.Join(' ', [name["g_tutorial_".Length..], .. values]);

    public void Touch(ChessSquare square)
    {
        // The tutorial may still be animating. A tap before it asks for this square would not
        // count as its answer.
        Run.Until(() => Asked == square);
        Look();
        Run.Tap(BoardPlaces.Centre(square));
    }

    public void Press(string button)
    {
        Run.Until(() => Run.Find<Node>(button).ActiveInTree);
        // Taken before the tap, so the picture shows what the player is asked to do.
        Look();
        Run.Tap(button);
    }

    /// <summary>Takes a picture of the screen after its animations.</summary>
    public void Look(double after = 2)
    {
        if (_pictures is null)
            return;
        Run.Seconds(after);
        Run.ComparePicture($"lesson-{_pictures}-{++_picture}");
        // The finger is checked only in steps that show it.
        if (Run.Shown<TutorialFinger>())
            AssertIsWhole(Run.Find<Box>("Finger/Finger"));
    }

    public void Dispose() => Run.Dispose();

    private void AssertIsWhole(Box finger)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        finger.Corners(corners);
        // A pixel row below 0 lies beyond the edge, and row 0 itself is still visible. All four
        // corners are tested, because a turned finger can have any of them outermost.
        foreach (var corner in corners)
            Assert.True(Run.World.Camera.ToPixels(corner).Y >= 0, "The edge of the screen cuts off the finger");
    }
}
