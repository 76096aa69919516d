/*
 * Checks that the renderer does no needless work. World.Frame returns whether it drew, so the
 * first two tests change one thing at a time and look at that result. The last one draws a busy
 * board repeatedly and checks that this neither allocates nor builds the draw list anew. The
 * worlds run with a fixed step, so the results do not depend on the speed of the machine.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Drawing;

public sealed class DrawListTests
{
    [Fact]
    public void An_unchanged_screen_is_not_drawn_and_each_change_draws_it_once()
    {
        using var world = new World(new() { Window = new("test", Offscreen: true, Zoom: 0.1f) });
        world.Clock.SetFixedStep(1 / 60.0);
        _ = world.Window;
        var card = new Box("card") { ExtraSize = new(1) };
        var image = card.Add<Image>();
        var group = card.Add<Group>();
        var hidden = new Box("hidden", card) { Active = false };
        var sleeper = hidden.Add<Image>();
        // The first frames may draw while everything settles. Only after them does "nothing
        // changed" mean "nothing drawn".
        for (var i = 0; i < 3; i++)
            world.Frame();
        Assert.False(world.Frame());

        (string What, Action Change)[] changes =
        [
            ("colour", () => image.Color = Color.Black),
            ("radius", () => image.Radius = 3),
            ("place", () => card.Position = new(1, 0, 0)),
            ("opacity", () => group.Opacity = 0.5f),
            ("size", () => card.ExtraSize = new(2)),
            ("enabled", () => image.Enabled = false),
            ("activity", () => hidden.Active = true),
            ("a new one", () => new Node("new").Add<Sprite>()),
            ("camera", () => world.Camera.HalfHeight = 3),
            ("end", card.Destroy),
        ];
        // The changes build on each other, so their order counts: the card is destroyed last
        // because earlier entries still use it. Each is made twice, and the second time sets the
        // same value and must draw nothing. Only "a new one" adds another node each time, so its
        // second result is not checked.
        foreach (var (what, change) in changes)
        {
            if (what == "activity")
                sleeper.Color = Color.Clear; // this change is invisible, because the image is inactive
            Assert.False(world.Frame(), "before " + what);
            change();
            Assert.True(world.Frame(), what);
            Assert.False(world.Frame(), "after " + what);
            change();
            if (what != "a new one")
                Assert.False(world.Frame(), "the same value once more: " + what);
            else
                world.Frame();
        }
    }

    /// <summary>For example, a spinner may still rotate in a closed window.</summary>
    [Fact]
    public void Changes_in_a_transparent_group_draw_nothing()
    {
        using var world = new World(new() { Window = new("test", Offscreen: true, Zoom: 0.1f) });
        world.Clock.SetFixedStep(1 / 60.0);
        _ = world.Window;
        var group = new Box("window") { ExtraSize = new(1) }.Add<Group>();
        var image = new Box("inside", new Box("spinner", group.Node) { ExtraSize = new(1) })
        {
            ExtraSize = new(1),
        }.Add<Image>();
        group.Opacity = 0;
        // The spinner turns without end, so each frame has a change that must be recognised as
        // invisible.
        image.Node.Parent!.TurnBy(-360, 1).Repeat(-1);
        for (var i = 0; i < 3; i++)
            world.Frame();
        for (var i = 0; i < 20; i++)
        {
            image.Color = Color.White.WithAlpha(i / 20f);
            Assert.False(world.Frame());
        }
        // A group that stands alone ignores the opacity of 0 around it. The image, whose alpha is
        // 0.95 since the last step, becomes visible, and its rotation now draws each frame.
        var alone = image.Node.Add<Group>();
        alone.Alone = true;
        world.Frame();
        Assert.True(world.Frame());
        alone.Destroy();
        world.Frame();
        Assert.False(world.Frame());
        // Two frames in a row must draw, because the rotation went on while the group was
        // transparent.
        group.Opacity = 0.5f;
        Assert.True(world.Frame());
        Assert.True(world.Frame());
    }

    [Fact]
    public void Drawing_a_frame_allocates_nothing_and_does_not_build_the_draw_list_again()
    {
        using var sheet = new Sheet();
        var board = sheet.Box(0, 0, 100, 100);
        board.Add<Clip>().Radius = 5;
        var piece = Picture.Missing("piece");
        for (var i = 0; i < 64; i++)
        {
            // The integer division gives the row: tile 9 lies at (12.5, 12.5). The conditions
            // below mix pictures, round corners, lines and shadows, and tile 0 has them all.
            var tile = sheet.Fill(Color.White, i % 8 * 12.5f, i / 8 * 12.5f, 12.5f, 12.5f, board);
            if (i % 2 == 0)
            {
                tile.Picture = piece;
                tile.Color = Color.Parse("344861");
            }
            if (i % 5 == 0)
            {
                tile.Radius = 3;
                tile.Line = 1;
            }
            if (i % 7 == 0)
                tile.Node.Add<Shadow>();
        }
        board.Add<Image>();
        board.Add<Gradient>().To = Color.Parse("2A7FE6");
        // The first run fills the caches, so that the second one measures only repeated drawing.
        Steps();
        var lists = sheet.World.Renderer.ListBuildCount;
        Assert.Equal(0, Allocations.Of(Steps));
        Assert.Equal(lists, sheet.World.Renderer.ListBuildCount);

        void Steps()
        {
            for (var i = 0; i < 100; i++)
            {
                // Positions run from 0 to 9 and start again, so the board moves before each draw,
                // even from one run to the next.
                board.Position = new Vector3(i % 10, 0, 0);
                sheet.Draw();
            }
        }
    }
}
