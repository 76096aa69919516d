/*
 * Checks the two pools that lend out components and take them back. ComponentPool hands out unused
 * components and copies its template when none is left. ComponentPoolExtended also keeps an
 * ordered list of those in use, which can be reached by index. The constructor prepares the
 * template and the list node that the tests share.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class ComponentPoolTests : WorldTest
{
    private readonly Node _list;
    private readonly Item _template;

    public ComponentPoolTests()
    {
        _list = new("list");
        // The position and the mirrored scale differ from the defaults, so a copy that loses them
        // is noticed.
        _template = new Node("template")
        {
            Active = false,
            Position = new(1, 2, 3),
            Scale = new(-1, 1),
        }.Add<Item>();
    }

    [Fact]
    public void A_pool_returns_unused_components_before_it_creates_copies()
    {
        foreach (var name in (string[])["A", "B"])
            new Node(name, _list) { Position = new(7, 0, 0) }.Add<Item>();
        var pool = new ComponentPool<Item>(_template, _list, cacheInChildren: true);
        var elsewhere = new Node("elsewhere") { Position = new(100, 0, 0) };

        var first = pool.GetObject(elsewhere);
        // The position within the parent stays at 7, although the new parent is at 100.
        Assert.Equal(
            ("A", false, elsewhere, new Vector3(7, 0, 0)),
            (first.Node.Name, first.Node.Active, first.Node.Parent, first.Node.Position)
        );
        // The first child of the list is now B, because A has moved to the other node.
        Assert.Equal(
            ("renamed", true),
            (pool.GetObject("renamed", isActivateObject: true).Node.Name, _list.Children[0].Active)
        );
        // Both children are in use, so this one is copied from the template.
        var copy = pool.GetObject("copy", isActivateObject: true);
        Assert.Equal(
            ("copy", _list, new Vector3(1, 2, 3), new Vector2(-1, 1)),
            (copy.Node.Name, copy.Node.Parent, copy.Node.Position, copy.Node.Scale)
        );

        // The call is still pending when the component is returned, and the pool must cancel it:
        // no call is noted in the two frames below.
        copy.InvokeAction(Note("from the pool"), 0);
        // The pool must keep a component that is returned twice only once; otherwise the second
        // request below would get it again.
        pool.ReturnToPool([copy, copy, null!]);
        Assert.Same(copy, pool.GetObject(isActivate: true));
        Assert.NotSame(copy, pool.GetObject());
        Frame();
        Frame();
        Assert.Empty(Calls);
        Assert.Throws<ArgumentNullException>("objectTemplate", () => new ComponentPool<Item>(null!, _list));
    }

    [Fact]
    public void An_extended_pool_knows_which_components_are_in_use()
    {
        var pool = new ComponentPoolExtended<Item>(_template, _list, cacheInChildren: false, dontDisable: false);
        var all = Enumerable.Range(0, 5).Select(i => pool.GetObject(isActive: true, i)!).ToArray();
        Assert.Equal(all, pool.Active);
        // Index 0 is already in use, so the same component is returned and stays on despite
        // isActive: false.
        Assert.Same(all[0], pool.GetObject(isActive: false, 0));
        Assert.True(all[0].On);

        // Returns the components from index 2 to the end, not just one.
        pool.ReturnToPool(2);
        Assert.Equal(all[..2], pool.Active);
        Assert.False(all[2].Node.Active);
        Assert.Same(all[2], pool.GetObject("not renamed")); // reuses the component that was returned last
        // The name is used only for new copies, so a reused component keeps its own.
        Assert.Equal(("template", false), (all[2].Node.Name, all[2].Node.Active));
        Assert.Throws<ArgumentOutOfRangeException>(() => pool.GetObject(isActive: true, -1));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void An_extended_pool_can_start_with_components_in_use(bool dontDisable, int inUse)
    {
        new Node("on", _list).Add<Item>();
        new Node("off", _list) { Active = false }.Add<Item>();
        var pool = new ComponentPoolExtended<Item>(_template, _list, cacheInChildren: true, dontDisable);
        // With dontDisable, an active child counts as in use from the start; without it, the child
        // is switched off and free.
        Assert.Equal(
            (inUse, inUse == 1, false),
            (pool.Active.Count, _list.Children[0].Active, _list.Children[1].Active)
        );
        Assert.Equal("off", pool.GetObject()!.Node.Name);
    }

    [Fact]
    public void An_extended_pool_can_be_kept_from_growing()
    {
        var pool = new ComponentPoolExtended<Item>(_template, _list, cacheInChildren: false, dontDisable: false);
        List<Item> made = [];
        pool.OnObjectCreationCallBack += made.Add;
        Item first = pool.GetObject()!;
        Item second = pool.GetObject()!;
        pool.CreateMoreIfNeeded = false;
        // With nothing unused and growth forbidden, the result is null, so callers must check it.
        Assert.Null(pool.GetObject());
        pool.ReturnToPool(first);
        Assert.Equal([second], pool.GetAllWithState(active: true));
        Assert.Equal([first], pool.GetAllWithState(active: false));
        Assert.Same(first, pool.GetObject());
        // The callback runs when a component is created, not when it is reused.
        Assert.Equal([first, second], made);
        // The list comes from the pool itself, so returning its items must not disturb the loop
        // over it.
        pool.ReturnToPool(pool.GetAllWithState(active: true));
        Assert.Empty(pool.Active);
    }

    private sealed class Item : Component;
}
