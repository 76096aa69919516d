/*
 * Checks when components are created, activated, started, deactivated and destroyed, and in which
 * order within a tree. Noter components write each hook call to the world's journal, and the tests
 * compare that list with the expected calls. Many tests build their tree under an inactive node,
 * which holds back the hooks until it is activated.
 */
namespace KivoChess.Engine.Tests.Tree;

public sealed class LifeTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly List<string> _log = [];

    /// <summary>
    /// Replaces the journal's list with the one of this test. It has to happen before the first
    /// hook, or calls would be noted elsewhere.
    /// </summary>
    public LifeTests() => _world.Shared<Journal>().Lines = _log;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Activating_a_tree_calls_parents_first_and_is_done_when_the_call_returns()
    {
        var top = Inactive("top");
        var child = new Node("child", top);
        child.Add<Noter>();
        // The parent gets its component after the child, so the expected order can only come from
        // the tree and not from the order of adding.
        top.Add<Noter>();
        Assert.Empty(_log);

        top.Active = true;
        Assert.Equal(["top created", "top activated", "child created", "child activated"], _log);

        _log.Clear();
        _world.Frame();
        // Starting waits for the first frame, and both components are started before either gets
        // its frame call.
        Assert.Equal(["top started", "child started", "top frame", "child frame"], _log);

        _log.Clear();
        top.Active = false;
        top.Active = true;
        _world.Frame();
        // Creating and starting happen once. Activating again repeats neither.
        Assert.Equal(
            ["top deactivated", "child deactivated", "top activated", "child activated", "top frame", "child frame"],
            _log
        );
    }

    [Fact]
    public void A_disabled_component_is_created_with_its_node_but_becomes_active_only_when_enabled()
    {
        var node = Inactive("node");
        var noter = node.Add<Noter>();
        noter.Enabled = false;
        node.Active = true;
        _world.Frame();
        Assert.Equal(["node created"], _log);
        noter.Enabled = true;
        Assert.Equal(["node created", "node activated"], _log);
    }

    [Fact]
    public void A_whole_tree_counts_as_destroyed_before_its_first_hook_runs()
    {
        var top = new Node("top");
        var child = new Node("child", top) { Position = new(1, 2, 3) };
        var noter = top.Add<Noter>();
        noter.Partner = child;
        var asleep = new Node("asleep", top) { Active = false };
        // This component never became active, so it was never created and must not hear of its
        // destruction either.
        asleep.Add<Noter>();
        _log.Clear();

        top.Destroy();
        top.Destroy();
        // The second call to Destroy adds nothing. The child is already dead when the parent's
        // hook asks for it.
        Assert.Equal(["top deactivated", "top destroyed, partner alive: False"], _log);
        Assert.False(((object)child).IsAlive());
        Assert.Null(noter.AliveOrNull());
        Assert.Empty(_world.Scenes.Root.Children);
        Assert.Equal(new(1, 2, 3), child.WorldPosition);

        // Changes to a dead node must not throw or call hooks, so the log stays at its two lines.
        child.Position = default;
        child.Active = false;
        child.Active = true;
        Assert.Null(noter.Start(Steps()));
        _world.Frame();
        Assert.Equal(2, _log.Count);
        static IEnumerator<Wait> Steps()
        {
            Assert.Fail("A dead component starts no routine");
            yield break;
        }
    }

    [Fact]
    public void A_hook_can_destroy_a_node_that_is_being_activated()
    {
        var top = Inactive("top");
        var victim = new Node("victim", top);
        victim.Add<Noter>();
        var other = new Node("other", top);
        other.Add<Noter>();
        // Parents are activated first, so the victim is destroyed before its own turn comes. It
        // leaves no line in the log, and its sibling is still activated.
        top.Add<Killer>().Victim = victim;
        top.Active = true;
        _world.Frame();
        Assert.Equal(["other created", "other activated", "other started", "other frame"], _log);
    }

    [Fact]
    public void A_component_started_by_hand_is_not_started_again()
    {
        var noter = new Node("node").Add<Noter>();
        // Starts the component ahead of the first frame, which must then skip it.
        noter.StartNow();
        _world.Frame();
        Assert.Single(_log, "node started");
    }

    private static Node Inactive(string name) => new(name) { Active = false };

    private sealed class Killer : Component
    {
        public Node? Victim;

        protected override void OnCreated() => Victim?.Destroy();
    }
}
