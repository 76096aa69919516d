using System.Numerics;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.GameServices;
using KivoChess.Players;
using KivoChess.Ui;

namespace KivoChess.Pictures;

/// <param name="Thumbnail">A smaller picture, which was drawn at this size and not scaled.</param>
internal sealed record Shot(string Template, string Device, byte[] Png, byte[] Thumbnail);

/// <summary>
/// Runs the game on one device and shows its templates one by one, so that they can use all services.
/// </summary>
internal sealed class Showcase : IDisposable
{
    private const float PixelsPerUnit = 2;
    private const float ThumbnailPixelsPerUnit = 0.75f;
    private const float MaxThumbnailHeight = 480;
    private const int AnimationFrames = 60;
    private const float Margin = 16;

    /// <summary>Pixels for one unit of the board, so that a tile of a quarter unit gets 64 pixels.</summary>
    private const float BoardZoom = 256;

    private readonly World _world;
    private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("kivo");
    private readonly Orientation _orientation;
    private readonly Color _backgroundColor;
    private readonly bool _mirrored;
    private string _shown = "the game";

    public Showcase(DeviceProfile profile, Orientation held, string language, bool dark)
    {
        _orientation = held;
        _mirrored = language == "ar";
        _backgroundColor = Color.Parse(dark ? "#151D29" : "#F3F6FA");
        _world = new(
            new()
            {
                Profile = profile,
                Home = _home.FullName,
                Window = new("Pictures", Offscreen: true),
                Language = language,
                Dark = dark,
                Reachability = Reachability.None,
                Seed = 1,
            }
        );
        _world.Clock.SetFixedStep(1 / 60.0);
        _world.Log.Written += line =>
        {
            if (line.Level >= LogLevel.Error)
                Console.WriteLine($"{_shown}: {line.Text}");
        };
        _world.Screen.Rotate(held);
        Start();
    }

    /// <summary>Templates for this device, or for all devices.</summary>
    public IEnumerable<string> Templates =>
        from head in _world.Assets.Shipped.Heads
        where head.IsTree && !IsExcluded(head.Name)
        where head.Device is null || _world.Screen.Profile.Name.StartsWith(head.Device, StringComparison.Ordinal)
        where head.Orientation is null || head.Orientation.Equals($"{_orientation}", StringComparison.OrdinalIgnoreCase)
        select head.Name;

    /// <summary>
    /// Returns whether to leave out a template. The demo has no version for phones and tablets, and a scene would start
    /// to play.
    /// </summary>
    private static bool IsExcluded(string template) =>
        template.StartsWith("demo/", StringComparison.Ordinal)
        || template.StartsWith("scenes/", StringComparison.Ordinal);

    /// <summary>
    /// Draws a template alone on an empty page. Returns null for windows and whole screens, because the tests already
    /// save pictures of those. Also returns null if nothing is visible without the game's code.
    /// </summary>
    public Shot? Show(string template, string device)
    {
        _shown = template;
        var original = _world.Assets.Load<Node>(template);
        if (original.Get<Canvas>() is not null || original is Box { Anchors.Span: { X: > 0, Y: > 0 } })
            return null;
        var page = new Box("Pictures");
        page.Add<Canvas>().ReferenceSize = _world.Screen.Pixels / _world.Screen.Scale;
        var frame = new Box("Frame", page);
        var mirror = new Box("Mirror", frame) { Scale = new(_mirrored ? -1 : 1, 1) };
        frame.FillParent();
        mirror.FillParent();

        var shown = original.Copy(mirror);
        shown.Active = true;
        if (shown is not Box box)
            shown.Scale *= BoardZoom;
        else if (box.Size.X == 0)
            box.SetSize(Axis.Horizontal, page.Size.X - 2 * Margin); // in the game, the parent defines the width
        WaitForAnimations();
        foreach (var label in shown.AllBelow<Label>().Where(label => label.Text.Length == 0))
            label.Text = label.Node.Name; // in the game, code sets these texts
        WaitForAnimations();
        if (_mirrored)
            KeepTextsReadable(shown);
        FitFrame(frame, mirror, shown);

        var small = Math.Min(ThumbnailPixelsPerUnit, MaxThumbnailHeight / frame.Size.Y);
        var shot = new Shot(template, device, DrawPng(frame, PixelsPerUnit), DrawPng(frame, small));
        shown.Active = false;
        var isEmpty = DrawPng(frame, small).AsSpan().SequenceEqual(shot.Thumbnail);
        page.Destroy();
        return isEmpty ? null : shot;
    }

    public void Dispose()
    {
        _world.Dispose();
        _home.Delete(recursive: true);
    }

    /// <summary>
    /// Starts the game up to the menu, where all services exist. The player has already finished the tutorial and
    /// answered the consent question.
    /// </summary>
    private void Start()
    {
        var answers = Directory.CreateDirectory(Path.Combine(_world.Files.Data, "device"));
        File.WriteAllText(Path.Combine(answers.FullName, "consent.json"), """{ "keep_records": false }""");
        // The service does not exist, so the player is offline.
        new ChessApp { Features = GameFeatures.All(new("http://127.0.0.1")) }.Begin(_world);
        MatchPlayer.SkipLesson();
        while (_world.Scenes.Current != "Menu")
            _world.Frame();
        WaitForAnimations();
    }

    private void WaitForAnimations()
    {
        for (var i = 0; i < AnimationFrames; i++)
            _world.Frame();
    }

    private byte[] DrawPng(Box frame, float pixelsPerUnit)
    {
        var pixels = Vector2.Max(frame.Size * pixelsPerUnit, Vector2.One);
        using var picture = _world.Renderer.TakePicture(
            frame,
            (int)MathF.Round(pixels.X),
            (int)MathF.Round(pixels.Y),
            _backgroundColor
        );
        return picture.ToPng();
    }

    /// <summary>
    /// Fits the frame to everything that is visible, which can be larger than the template's own box.
    /// </summary>
    private static void FitFrame(Box frame, Box mirror, Node shown)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var visual in shown.AllBelow<Visual>().Where(visual => visual is { On: true } and not EmptyGraphic))
        {
            var area = visual.Area;
            foreach (
                var corner in (Vector2[])
                    [
                        new(area.Left, area.Bottom),
                        new(area.Left, area.Top),
                        new(area.Right, area.Bottom),
                        new(area.Right, area.Top),
                    ]
            )
            {
                var at = mirror.ToLocal(new(Vector2.Transform(corner, visual.Node.ToWorld), 0));
                low = Vector2.Min(low, at);
                high = Vector2.Max(high, at);
            }
        }
        if (low.X > high.X)
            return;
        if (shown is Box box)
        {
            // The frame will become smaller, but the box must keep its size and position.
            var (size, place) = (box.Size, box.Position);
            box.Anchors = Anchors.Center;
            box.ExtraSize = size;
            box.Position = place;
        }
        shown.Position -= new Vector3((low + high) / 2, 0);
        frame.Anchors = Anchors.Center;
        frame.ExtraSize = high - low + new Vector2(2 * Margin);
    }

    /// <summary>Mirrors each text again, because the whole template is mirrored for right-to-left languages.</summary>
    private static void KeepTextsReadable(Node shown)
    {
        foreach (var label in shown.AllBelow<Label>().Where(label => label.Node.WorldScale.X < 0))
        {
            var node = label.Box;
            node.Position += new Vector3(2 * node.Rect.Center.X * node.Scale.X, 0, 0);
            node.Scale *= new Vector2(-1, 1);
            var sides = label.Align & (TextAlign.Left | TextAlign.Right);
            if (sides is TextAlign.Left or TextAlign.Right)
                label.Align ^= TextAlign.Left | TextAlign.Right;
        }
    }
}
