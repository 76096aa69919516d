/*
 * Draws a gallery page, built from an XML template, and compares it with stored pictures, with the
 * same page drawn through OpenGL, and with itself drawn in parts. Show and Load bring the page
 * into a world; the tests then run frames and read pixels from the window or from TakePicture.
 * PlayWith makes random changes with a fixed seed, so that two runs pass through the same states
 * and can be compared step by step. Two more tests count what the graphics card keeps and take a
 * picture of a single node. Tests that need a certain system or a graphics card throw TestSkip
 * without it.
 */
using System.IO.Hashing;
using System.Numerics;
using KivoChess.Engine.Tests.Assets;
using SkiaSharp;

namespace KivoChess.Engine.Tests.Drawing;

/// <summary>
/// Draws everything that can be drawn into one picture, so that a person can notice faults that no assertion checks.
/// </summary>
public sealed class RendererTests
{
    /// <summary>
    /// Load hands this text to a bundle as its only draft file, so the fonts, icons and pieces
    /// named here have to come from the shipped assets. An edit alters both gallery pictures and,
    /// through the number of boxes, which box PlayWith picks at each step.
    /// </summary>
    private const string Page = """
        <Template>
          <Box name="Gallery"><Canvas/> <Image color="#F3F6FA"/>
            <Box name="Texts" anchors="fill top" pivot="0.5 1" inset="16 16 16 0" size="-32 300">
              <Stack axis="down" gap="6" spreadWidth="true"/>
              <Box name="Title"><Label text="Queen takes f7" font="fonts/bold" size="34" letterSpacing="-0.015" color="#344861"/></Box>
              <Box name="Long"><Label text="A knight on the rim is dim: the nearer a piece stands to the middle of the board, the more squares it reaches."
                  font="fonts/regular" size="15" color="#64748B"/></Box>
              <Box name="Middle"><Label text="centred&#10;in two lines" font="fonts/semibold-italic" size="15" align="center top" color="#344861"/></Box>
              <Box name="Right"><Label text="to the right" font="fonts/thin" size="20" align="right top" color="#344861"/></Box>
              <Box name="Tags"><Label text="Check in &lt;color=#FF3B30&gt;three&lt;/color&gt; &lt;size=24&gt;moves&lt;/size&gt; &lt;alpha=#60&gt;or four&lt;/alpha&gt;"
                  font="fonts/medium" size="17" color="#344861"/></Box>
              <Box name="Short" size="0 24"><SizeHint minHeight="24" preferredHeight="24"/>
                  <Label text="This line is far too long for the room that there is for it" overflow="dots" wrap="false" font="fonts/regular" size="17" color="#344861"/></Box>
              <Box name="Small" size="0 24"><SizeHint minHeight="24" preferredHeight="24"/>
                  <Label text="This line is smaller, so that all of it fits into the room that there is" autoSize="true" wrap="false" font="fonts/regular" size="17" color="#344861"/></Box>
            </Box>
            <Box name="Shapes" at="0 60" size="343 60">
              <Stack axis="right" gap="11" align="0 0.5"/>
              <Box name="Card" size="60 60"><Shadow drop="6" blur="20" color="#1C335440"/><Image radius="16"/></Box>
              <Box name="Pill" size="60 28"><Image color="#2E86ED" radius="100"/></Box>
              <Box name="Tab" size="40 40"><Image radius="16" rounded="top"/><Gradient from="#459AF5" to="#2A7FE6"/></Box>
              <Box name="Outline" size="40 40"><Image color="#344861" radius="12" line="1"/></Box>
              <Box name="Ring" size="40 40"><Image kind="ring" line="4" fill="0.7" color="#34B27B"/></Box>
              <Box name="Bar" size="48 8"><Image kind="bar" fill="0.6" radius="4" color="#F0933A"/></Box>
            </Box>
            <Box name="Line" at="0 12" size="343 1"><Image color="#344861"/></Box>
            <Box name="Board" at="-120 -60" size="88 88">
              <Box name="A" at="-22 -22" size="44 44"><Image color="#9CAEC6"/></Box> <Box name="B" at="22 -22" size="44 44"><Image color="#EEF2F7"/></Box>
              <Box name="C" at="-22 22" size="44 44"><Image color="#EEF2F7"/></Box> <Box name="D" at="22 22" size="44 44"><Image color="#9CAEC6"/></Box>
              <Node name="Queen" at="-22 22"><Sprite picture="art/pieces/wQ" size="48 48"/></Node>
              <Node name="Pawn" at="22 -22"><Sprite picture="art/pieces/bP" size="48 48"/></Node>
            </Box>
            <Box name="Turned" at="-20 -60" size="60 60" turn="20"><Image picture="art/logo"/></Box>
            <Box name="Faded" at="50 -60" size="48 48"><Group opacity="0.4"/><Image picture="icons/settings" color="#FF3B30"/></Box>
            <Box name="View" at="130 -60" size="70 88"><Clip radius="20"/><Image radius="20"/>
              <Box name="Corner" anchors="left bottom" size="40 40"><Image color="#C3CBD5"/></Box>
              <Box name="Rows" at="0 10" size="70 140">
                  <Label text="What lies outside of the round window is cut off at its edge" font="fonts/semibold" size="17" align="center top" color="#344861"/></Box>
            </Box>
            <Box name="Mirrored" at="0 -160" size="343 52" scale="-1 1"><Image radius="16"/>
              <Box name="Icon" anchors="left middle" at="30 0" size="24 24"><Image picture="icons/back" color="#2E86ED"/></Box>
              <Box name="Readable" anchors="left middle" at="110 0" size="100 24" scale="-1 1"><Label text="readable" font="fonts/regular" size="17" align="right middle" color="#344861"/></Box>
              <Box name="Turned round" anchors="right middle" pivot="1 0.5" at="-16 0" size="120 24">
                  <Label text="turned round" font="fonts/regular" size="17" align="right middle" color="#ADB6C2"/></Box>
            </Box>
          </Box>
        </Template>
        """;

    [Fact]
    public void Everything_that_can_be_drawn_looks_like_the_stored_picture()
    {
        using var run = TestRun.Start(Show, DeviceProfile.PhoneShort);
        run.ComparePicture("gallery", except: "");
    }

    /// <summary>
    /// Most stored pictures show only the outlines of letters. This one shows the letters as the player sees them.
    /// </summary>
    [Fact]
    public void Letters_are_smoothed_as_in_the_stored_picture()
    {
        if (!OperatingSystem.IsLinux())
            throw new TestSkip("each system smooths letters in its own way, and the kept picture is from Linux");
        using var run = TestRun.Start(Show, DeviceProfile.PhoneShort);
        // The set-up differs from that of the test above only here, so this is what makes the
        // picture show smoothed letters instead of outlines.
        run.DrawsEveryFrame = true;
        run.ComparePicture("gallery-letters", except: "");
    }

    [Fact]
    public void The_gallery_looks_the_same_through_OpenGL_as_in_memory()
    {
        using var run = TestRun.Start(
            Show,
            DeviceProfile.PhoneShort,
            options: new() { Window = new("test", Gpu: true) }
        );
        var (window, renderer) = (run.World.Window, run.World.Renderer);
        // Gpu: true in the options is only a wish. Without a graphics card there would be nothing
        // to compare with the picture drawn in memory.
        if (window.Gpu is null)
            throw new TestSkip($"this system draws {window.DrawingMethod}");
        run.DrawsEveryFrame = true;
        run.Frames(1);
        // The page is drawn once more, straight onto the window's canvas, so that the snapshot
        // below holds this drawing.
        var canvas = window.Begin(run.World.Camera.Background);
        renderer.Draw(canvas, window.SizeInPixels);
        using var drawn = new Picture(canvas.Surface!.Snapshot());
        // Takes its size from the snapshot, so that both pictures have the same number of pixels
        // to compare.
        using var wanted = renderer.TakePicture((int)drawn.Size.X, (int)drawn.Size.Y);
        using var now = SKBitmap.FromImage(drawn.Pixels!);
        using var before = SKBitmap.FromImage(wanted.Pixels!);
        using var marked = ReferencePictures.Compare(before, now, out var count);
        if (count > 0)
            Assert.Fail(
                $"{count} pixels differ: {ReferencePictures.Save("gallery-memory", wanted)}, {ReferencePictures.Save("gallery-opengl", drawn)}"
            );
    }

    /// <summary>Without a graphics card, only the parts of a picture that have changed are drawn again.</summary>
    [Fact]
    public void Drawing_only_changed_parts_looks_the_same_as_drawing_everything()
    {
        var wanted = PlayWith(isDrawnWhole: true);
        var drawn = PlayWith(isDrawnWhole: false);
        // If most steps left the page as it was, equal lists would prove little. Some repeats are
        // expected, since a step can change nothing that is seen, for example when it adds text to
        // a box without a label.
        Assert.InRange(wanted.Distinct().Count(), 400, 600);
        // The lists are compared in order, so the first index that differs is the step, counted
        // from 0, at which the drawing in parts went wrong.
        Assert.Equal(wanted, drawn);
    }

    [Fact]
    public void The_graphics_card_frees_the_pictures_of_an_old_scene()
    {
        using var run = TestRun.Start(
            world =>
                world.Scenes.Build = (name, root) =>
                {
                    // A scene of another name stays empty, which gives the count to compare the
                    // full one with.
                    if (name == "full")
                        Load(world).Copy(root);
                },
            options: new() { Window = new("test", Gpu: true) }
        );
        if (run.World.Window.Gpu is not { } gpu)
            throw new TestSkip($"this system draws {run.World.Window.DrawingMethod}");
        run.DrawsEveryFrame = true;
        Kept("full"); // creates the image that all letters share, which is never freed
        var empty = Kept("empty");
        // Without this check, the next one would also pass if the full scene had kept nothing on
        // the card at all.
        Assert.True(Kept("full") > empty);
        Assert.Equal(empty, Kept("empty"));

        int Kept(string scene)
        {
            run.World.Scenes.Load(scene);
            run.Frames(2);
            // Gives the number of resources in Skia's cache for this context; their size in bytes
            // is not needed.
            gpu.GetResourceCacheUsage(out var count, out _);
            return count;
        }
    }

    [Fact]
    public void A_picture_of_a_single_node_can_have_any_size()
    {
        using var sheet = new Sheet();
        sheet.Fill(Color.Parse("00FF00"));
        var card = sheet.Fill(Color.Parse("FF0000"), 10, 20, 40, 20);
        card.Radius = 10;
        // The card of 40 by 20 units is drawn at twice its size, so its radius of 10 becomes 20
        // pixels, half the height of the picture, and both ends are round.
        using var picture = sheet.World.Renderer.TakePicture(card.Node, 80, 40);
        Assert.Equal(new Vector2(80, 40), picture.Size);
        using var bitmap = SKBitmap.Decode(picture.ToPng());
        // This pixel lies outside the round corner. It must be transparent, as the green image
        // behind the card does not belong to the card's node.
        Assert.Equal(0, bitmap.GetPixel(1, 1).Alpha);
        Assert.Equal(new(255, 0, 0), bitmap.GetPixel(78, 20));
    }

    /// <summary>
    /// Changes something on the page before each of 600 pictures. Returns a hash of the pixels of each picture.
    /// </summary>
    private static List<UInt128> PlayWith(bool isDrawnWhole)
    {
        using var run = TestRun.Start(
            Show,
            DeviceProfile.PhoneShort,
            options: new() { Window = new("test", Zoom: 1, Gpu: false) }
        );
        run.DrawsEveryFrame = true;
        Device.OffscreenWindow.Resize(run.World.Window, 1350, 1334); // leaves a margin on both sides of the screen
        // Both runs start from the same seed and so make the same changes to the same boxes.
        var (random, pictures) = (new Random(1), new List<UInt128>());
        // A box with several visuals, such as Card with its shadow and image, is listed once, or
        // it would be picked more often. OfType leaves out plain nodes such as Queen. The list is
        // made before the loop, so a box that was switched off can still be picked and switched on
        // again.
        var boxes = run
            .World.Root.AllBelow<Visual>()
            .Select(static visual => visual.Node)
            .OfType<Box>()
            .Distinct()
            .Skip(1)
            .ToList();
        for (var i = 0; i < 600; i++)
        {
            Change(boxes[random.Next(boxes.Count)], random);
            // Comes after the change and before the frame, so that this frame is the one drawn
            // whole.
            if (isDrawnWhole)
                run.World.Renderer.RedrawAll();
            run.Frames(1);
            // The window is begun here only to reach its surface. With keep: true, the pixels of
            // the last frame are still there to be hashed.
            using var pixels = run.World.Window.Begin(run.World.Camera.Background, keep: true).Surface!.PeekPixels();
            pictures.Add(XxHash128.HashToUInt128(pixels.GetPixelSpan()));
            // Runs at steps 0, 50 and so on up to 550. It lets time pass in the world, so it has
            // to run in both modes, or their animations would no longer be in step.
            if (i % 50 == 0)
                AssertIsComplete(run);
        }
        return pictures;
    }

    /// <summary>
    /// Waits until all animations have ended, then compares the window with a screenshot, which is never drawn in
    /// parts.
    /// </summary>
    private static void AssertIsComplete(TestRun run)
    {
        // Outlasts the 0.2 seconds that Change passes to ScaleTo.
        run.Seconds(0.3);
        var world = run.World;
        var (width, height) = ((int)world.Window.SizeInPixels.X, (int)world.Window.SizeInPixels.Y);
        var surface = world.Window.Begin(world.Camera.Background, keep: true).Surface!;
        using var image = surface.Snapshot(surface.Canvas.DeviceClipBounds);
        using var shown = SKBitmap.FromImage(image);
        using var picture = world.Renderer.TakePicture(width, height);
        using var wanted = SKBitmap.FromImage(picture.Pixels!);
        using var marked = ReferencePictures.Compare(wanted, shown, out var count);
        // Pictures are saved only if pixels differ, and the message then includes what Save
        // returns for both.
        if (count > 0)
            Assert.Fail(
                $"{count} pixels differ: {ReferencePictures.Save("gallery-whole", picture)}, {ReferencePictures.Save("gallery-parts", new Picture(SKImage.FromBitmap(shown)))}"
            );
    }

    /// <summary>
    /// Makes one of eleven changes to the box, with a random strength from 0 to just below 1. The
    /// outcome depends only on the random numbers and on the state of the box, not on how the page
    /// is drawn; otherwise the two runs of PlayWith would drift apart. Most changes stay in force,
    /// so later steps work on a page that is already altered.
    /// </summary>
    private static void Change(Box box, Random random)
    {
        var part = random.NextSingle();
        switch (random.Next(11))
        {
            case 0:
                // Moves the box by -10 to 10 along x, but by 5 in the same direction along y, so a
                // box that is picked often wanders away.
                box.Offset += new Vector2(20 * part - 10, 5);
                break;
            case 1:
                box.Turn = 40 * part;
                break;
            case 2:
                // The target lies between 0.7 and 1.2. The scale takes time to reach it, so the
                // steps that follow are drawn while the box is still changing.
                box.ScaleTo(0.7f + part / 2, 0.2f);
                break;
            case 3:
                box.ExtraSize += new Vector2(5 * part);
                break;
            case 4:
                // Get cannot return null here, because PlayWith lists only boxes that hold a
                // visual.
                box.Get<Visual>()!.Color = new(part, 0.5f, 1 - part, 0.5f + part / 2);
                break;
            // The first time, the box gets a new group; later the same one is used again. The next
            // two cases do likewise with the clip and the gradient.
            case 5:
                (box.Get<Group>() ?? box.Add<Group>()).Opacity = part;
                break;
            case 6:
                (box.Get<Clip>() ?? box.Add<Clip>()).Radius = 20 * part;
                break;
            case 7:
                (box.Get<Gradient>() ?? box.Add<Gradient>()).From = new(part, 1, 1);
                break;
            case 8:
                // Toggles, so that a hidden box comes back when it is picked again and the page
                // does not empty over 600 steps.
                box.Active = !box.Active;
                break;
            case 9:
                box.Index = random.Next(5);
                break;
            case 10:
                // A box without a label is left as it is. With one, the text grows at each call
                // and has to be laid out anew.
                box.Get<Label>()?.Text += " or more";
                break;
        }
    }

    /// <summary>
    /// Load returns the template itself; what appears in the world is a copy of it.
    /// </summary>
    private static void Show(World world) => Load(world).Copy();

    /// <summary>
    /// The name "gallery" refers to the draft's path, templates/gallery.xml, without its folder and
    /// ending.
    /// </summary>
    private static Node Load(World world) =>
        new Bundle(world, new Draft(("templates/gallery.xml", Page)), app: world.Assets.Shipped).Load<Node>("gallery");
}
