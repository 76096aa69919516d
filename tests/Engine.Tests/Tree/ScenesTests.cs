/*
 * Checks how a world swaps scenes: Load only files a request, and the swap itself happens in Frame
 * or LoadRequestedScene. The journal writes into the test's own list, so one log shows the order
 * of all steps.
 */
namespace KivoChess.Engine.Tests.Tree;

public sealed class ScenesTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly List<string> _log = [];

    public ScenesTests() => _world.Shared<Journal>().Lines = _log;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_scene_is_destroyed_completely_before_the_next_one_is_built()
    {
        _world.Scenes.Names = ["First", "Second"];
        _world.Scenes.Build = (name, root) =>
        {
            _log.Add($"build {name} while {_world.Scenes.Current}");
            new Node(name.ToLowerInvariant(), root).Add<Noter>();
        };
        _world.Scenes.Loaded += name => _log.Add($"loaded {name}");
        _world.Scenes.Load(0);
        Assert.Empty(_log);
        _world.Frame();
        var kept = new Node("kept");
        kept.Add<Noter>();
        kept.KeepAcrossScenes();
        _log.Clear();

        // Of two requests only the later is carried out, so First is not built again. The kept
        // node logs nothing because the swap leaves it alone.
        _world.Scenes.Load("First");
        _world.Scenes.Load("Second");
        _world.Scenes.LoadRequestedScene();
        Assert.Equal(
            [
                "first deactivated",
                "first destroyed, partner alive: False",
                "build Second while First",
                "second created",
                "second activated",
                "loaded Second",
            ],
            _log
        );
        Assert.True(kept.ActiveInTree);
    }
}
