/*
 * Builds a button from three nodes and checks that switching it off changes the color of both
 * images and hides one of them.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class MultiGraphicButtonTests
{
    [Fact]
    public void All_parts_of_a_button_show_its_state()
    {
        using var run = MatchPlayer.Start();
        Node root = new Box("Button");
        Node ink = new Box("Ink");
        Node mark = new Box("Mark");
        foreach (var part in (Node[])[ink, mark])
            part.SetParent(root);
        // The order matters for the last check: the image of the mark comes first, then that of
        // the root.
        Visual[] drawn = [mark.Add<Image>(), root.Add<Image>()];
        // The ink draws nothing itself. This list makes its color target work on the two images of
        // the other nodes.
        Fields.Set(ink.Add<MultiGraphicCompositeTarget>(), "graphics", drawn);
        ink.Add<MultiGraphicColorTarget>();
        mark.Add<MultiGraphicEnabledTarget>();
        // The button is added after its targets and the tree joins the world last, so all parts
        // are in place when the button starts to work.
        var button = root.Add<MultiGraphicButton>();
        root.SetParent(run.World.Root);
        Assert.All(drawn, static visual => Assert.Equal((Color.White, true), (visual.Color, visual.Enabled)));
        button.Interactable = false;
        run.Frames(1);
        Assert.All(drawn, static visual => Assert.Equal(Color.Parse("#EAEEF3"), visual.Color));
        // Only the mark has an enabled target, so its image disappears while that of the root
        // stays visible.
        Assert.Equal([false, true], drawn.Select(static visual => visual.Enabled));
    }
}
