/*
 * Checks when components hear of a new size of their box. Ear notes each size it is told and can
 * answer by changing boxes or starting another layout, which lets the tests see repeated calls,
 * chains of changes and calls from within a layout.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

public sealed class SizeHookTests : LayoutTest
{
    [Fact]
    public void A_size_hook_is_called_once_for_each_new_size_after_the_layout()
    {
        var column = new Box("column", Page);
        column.Add<Stack>().SpreadWidth = true;
        column.FillParent();
        var ear = new Box("row", column) { ExtraSize = new(0, 20) }.Add<Ear>();
        World.Frame();
        // Nothing has changed since the last frame, so this one must not call the hook again.
        // Moving and scaling the page below leave the size alone too.
        World.Frame();
        Assert.Equal([new(300, 20)], ear.Heard);

        Page.Offset = new(5, 5);
        Page.Scale = new(2, 2);
        World.Frame();
        Assert.Single(ear.Heard);

        Page.SetSize(Axis.Horizontal, 200);
        ear.LayOut();
        Assert.Equal([new(300, 20), new(200, 20)], ear.Heard);

        ear.Node.Active = false;
        Page.SetSize(Axis.Horizontal, 100);
        // The hook hears nothing of 100 while inactive and is told once it is active again.
        World.Frame();
        Assert.Equal(2, ear.Heard.Count);
        ear.Node.Active = true;
        World.Frame();
        Assert.Equal(new(100, 20), ear.Heard[2]);
    }

    [Fact]
    public void Changes_by_size_hooks_are_laid_out_in_the_same_frame_up_to_a_limit()
    {
        var restless = new Box("restless", Page).Add<Ear>();
        // This box grows whenever it hears its size, so it would never come to rest. The limit
        // ends it after four calls in a frame.
        restless.Answer = box => box.ExtraSize += Vector2.One;
        var follower = new Box("follower", Page).Add<Ear>();
        var leader = new Box("leader", Page).Add<Ear>();
        // The follower changes only after the leader's hook has run, so hearing the new size in
        // the same frame takes another round of layout.
        leader.Answer = box => follower.Box.ExtraSize = box.Size;
        World.Frame();
        restless.Heard.Clear();
        leader.Box.ExtraSize = new(30, 40);
        World.Frame();
        Assert.Equal(new(30, 40), follower.Heard[^1]);
        Assert.Equal(4, restless.Heard.Count);
    }

    [Fact]
    public void A_size_hook_can_start_a_layout()
    {
        var ear = new Box("ear", Page).Add<Ear>();
        ear.Answer = box =>
        {
            box.ExtraSize += Vector2.One;
            // The inner layout starts while the outer one is still calling hooks. It must neither
            // repeat without end nor tell the other box its size twice.
            box.LayOutNow();
        };
        var other = new Box("other", Page) { ExtraSize = new(1, 1) }.Add<Ear>();
        ear.Box.LayOutNow();
        Assert.Single(other.Heard);
    }

    private sealed class Ear : Component, ISizeHook
    {
        public List<Vector2> Heard { get; } = [];
        public Action<Box>? Answer { get; set; }

        public void LayOut() => Box.LayOutNow();

        public void OnSizeChanged()
        {
            Heard.Add(Box.Size);
            Answer?.Invoke(Box);
        }
    }
}
