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
    private const string AnimatedHand = "Hand";

    /// <summary>Ordinary, very wide, square, tall and small windows.</summary>
    private static readonly Vector2[] _sizes =
    [
        new(1920, 1080),
        new(1366, 768),
        new(1024, 768),
        new(3440, 1440),
        new(800, 560),
        new(1000, 1000),
        new(2400, 800),
        new(900, 1400),
        new(560, 1000),
        new(560, 800),
    ];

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
            if (layouts.TryAdd(size, layout))
                continue;
            foreach (var (before, now) in layouts[size].Zip(layout))
                Assert.True(
                    before.Box == now.Box
                        && Vector2.Distance(before.Offset, now.Offset) < Tolerance
                        && Vector2.Distance(before.Size, now.Size) < Tolerance,
                    $"At {size} {before} has become {now}"
                );
        }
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

    /// <summary>
    /// Returns the position and size of all visible boxes. Leaves out rows of lists, which scroll and are reused, and
    /// boxes with their own animation.
    /// </summary>
    private static List<(string Box, Vector2 Offset, Vector2 Size)> GetLayout(TestRun run)
    {
        List<(string, Vector2, Vector2)> found = [];
        Add(run.World.Root);
        return found;

        void Add(Node node)
        {
            if (node.Name == AnimatedHand)
                return;
            if (node.Parent?.Get<RowList>() is not null)
                return;
            if (node is Box box)
                found.Add((node.ToString(), box.Offset, box.Size));
            foreach (var child in node.Children)
                if (child.Active)
                    Add(child);
        }
    }
}
