using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Kit;

/// <summary>Resizes the window of a test to many sizes and shapes, as a player does at its edge.</summary>
public static class PulledWindow
{
    private const int SettlingFrames = 4;

    /// <summary>Allowed difference between two layouts, in units, because the sizes of windows are rounded.</summary>
    private const float Tolerance = 2;

    /// <summary>Boxes with their own animation, and the space for a banner, which only a phone uses.</summary>
    private static readonly string[] _ignoredBoxes = ["Hand", "Wafer"];
    private const int PulledPixels = 4;

    /// <summary>Ordinary, very wide, square, tall and small windows.</summary>
    private static readonly Vector2[] _sizes =
    [
        new(1920, 1080),
        new(1366, 768),
        new(1024, 768),
        new(3440, 1440),
        new(800, 600),
        new(1000, 1000),
        new(2400, 800),
        new(900, 1400),
        new(560, 1000),
        new(560, 800),
        new(679, 716), // half the screen of a laptop
        new(480, 600),
    ];

    /// <summary>Upright, wider than high but still upright, and wide. Each fits on the monitor of the tests.</summary>
    private static readonly Vector2[] _almostSquareSizes = [new(560, 640), new(648, 640), new(900, 640)];

    /// <summary>
    /// Fails if a button cannot be clicked at one of the sizes, or if the layout depends on earlier sizes. This happens
    /// if code reads a size only once, or reacts only to a new orientation.
    /// </summary>
    /// <param name="buttons">Paths of the buttons.</param>
    public static void PullThroughAllSizes(this TestRun run, params string[] buttons)
    {
        Dictionary<Vector2, List<(string Box, Vector2 Offset, Vector2 Size)>> layouts = [];
        foreach (var size in _sizes.Concat(_sizes.Reverse()))
        {
            run.Resize(size.X, size.Y);
            run.Frames(SettlingFrames);
            Assert.Equal(size.X / size.Y, run.World.Screen.Pixels.X / run.World.Screen.Pixels.Y, 0.01f);
            foreach (var button in buttons)
                Assert.True(run.CanTap(button), $"{button} cannot be clicked at {size}");
            var layout = GetLayout(run);
            if (!layouts.TryAdd(size, layout))
                AssertEqual(layouts[size], layout, $"At {size}");
        }
    }

    /// <summary>
    /// Pulls the window slowly from an upright to a wide shape and back, on each screen of a tour. Fails if a screen
    /// then differs from the same screen in a window that was opened at that size.
    /// </summary>
    /// <param name="tour">
    /// Starts the game in a window of this size, and calls the function on each screen with the screen's name.
    /// </param>
    public static void ComparePulledWithOpened(Action<Vector2, Action<TestRun, string>> tour)
    {
        Dictionary<(string Screen, Vector2 Size), List<(string Box, Vector2 Offset, Vector2 Size)>> opened = [];
        foreach (var size in _almostSquareSizes)
            tour(size, (run, screen) => opened.Add((screen, size), GetLayout(run)));
        tour(_almostSquareSizes[0], (run, screen) =>
        {
            var from = _almostSquareSizes[0];
            foreach (var to in _almostSquareSizes.Skip(1).Concat(_almostSquareSizes.Reverse().Skip(1)))
            {
                run.PullSlowly(from, to);
                AssertEqual(opened[(screen, to)], GetLayout(run), $"{screen}, pulled from {from} to {to}");
                from = to;
            }
        });
    }

    /// <summary>Resizes the window in small steps with some time between them.</summary>
    private static void PullSlowly(this TestRun run, Vector2 from, Vector2 to)
    {
        var steps = (int)(Vector2.Distance(from, to) / PulledPixels);
        for (var step = 1; step <= steps; step++)
        {
            var size = Vector2.Lerp(from, to, (float)step / steps);
            run.Resize(MathF.Round(size.X), MathF.Round(size.Y));
            run.Frames(SettlingFrames);
        }
        run.Seconds(1);
    }

    /// <summary>Resizes the window in every frame until nothing moves.</summary>
    public static void PullUntil(this TestRun run, Func<bool> isAtRest)
    {
        var next = 0;
        run.Until(() =>
        {
            var size = _sizes[next++ % _sizes.Length];
            run.Resize(size.X, size.Y);
            run.Frames(SettlingFrames);
            return isAtRest();
        });
    }

    private static void AssertEqual(
        List<(string Box, Vector2 Offset, Vector2 Size)> expected,
        List<(string Box, Vector2 Offset, Vector2 Size)> layout,
        string when
    )
    {
        foreach (var (before, now) in expected.Zip(layout))
            Assert.True(
                before.Box == now.Box
                    && Vector2.Distance(before.Offset, now.Offset) < Tolerance
                    && Vector2.Distance(before.Size, now.Size) < Tolerance,
                $"{when}: {before} has become {now}"
            );
    }

    /// <summary>
    /// Returns the position and size of all visible boxes. Leaves out rows of lists, which scroll and are reused, and
    /// how far a page is scrolled.
    /// </summary>
    private static List<(string Box, Vector2 Offset, Vector2 Size)> GetLayout(TestRun run)
    {
        List<(string, Vector2, Vector2)> found = [];
        Add(run.World.Root);
        return found;

        void Add(Node node)
        {
            if (_ignoredBoxes.Contains(node.Name))
                return;
            if (node.Parent?.Get<RowList>() is not null)
                return;
            if (node is Box box)
                found.Add((node.ToString(), IsScrolled(box) ? default : box.Offset, box.Size));
            foreach (var child in node.Children)
                if (child.Active)
                    Add(child);
        }

        static bool IsScrolled(Box box) => box.Parent?.Get<ScrollArea>()?.Content == box;
    }
}
