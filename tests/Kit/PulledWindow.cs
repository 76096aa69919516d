using System.Numerics;
using System.Text;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Kit;

/// <summary>Pulls the window of a test through many sizes and shapes, as a player does at its edge.</summary>
public static class PulledWindow
{
    private const int SettlingFrames = 4;
    private const string AnimatedHand = "Hand";

    /// <summary>Ordinary, very wide, square, tall and small windows.</summary>
    private static readonly Vector2[] _sizes =
        [new(1920, 1080), new(1366, 768), new(1024, 768), new(3440, 1440), new(800, 560), new(1000, 1000), new(2400, 800), new(900, 1400), new(560, 1000), new(560, 800)];

    /// <summary>
    /// Fails if a button cannot be clicked at one of the sizes, or if the layout at a size depends on the sizes before it: something has then read a size
    /// only once, or follows only the orientation.
    /// </summary>
    /// <param name="buttons">Paths of the buttons.</param>
    public static void PullThroughAllSizes(this TestRun run, params string[] buttons)
    {
        Dictionary<Vector2, string> layouts = [];
        foreach (var size in _sizes.Concat(_sizes.Reverse()))
        {
            run.Resize(size.X, size.Y);
            run.Frames(SettlingFrames);
            Assert.Equal(size.X / size.Y, run.World.Screen.Pixels.X / run.World.Screen.Pixels.Y, 0.01f);
            foreach (var button in buttons) Assert.True(run.CanTap(button), $"{button} cannot be clicked at {size}");
            var layout = Layout(run);
            if (!layouts.TryAdd(size, layout)) Assert.Equal(layouts[size], layout);
        }
    }

    /// <summary>Gives the window one size after the other for as long as something moves.</summary>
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

    /// <summary>Returns place and size of all visible boxes, without rows of lists, which a list uses in any order, and without what moves by itself.</summary>
    private static string Layout(TestRun run)
    {
        var text = new StringBuilder();
        Add(run.World.Root);
        return text.ToString();

        void Add(Node node)
        {
            if (node.Name == AnimatedHand) return;
            if (node is Box box) text.Append(node).Append(' ').Append(Rounded(box.Offset)).Append(' ').Append(Rounded(box.Size)).AppendLine();
            if (node.Parent?.Get<RowList>() is not null) return;
            foreach (var child in node.Children)
                if (child.Active) Add(child);
        }

        static (int, int) Rounded(Vector2 value) => ((int)MathF.Round(value.X), (int)MathF.Round(value.Y));
    }
}
