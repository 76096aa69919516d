/*
 * Checks that changes between the menu and the game leave nothing behind and can happen at awkward
 * moments. The leak test visits the game again and again through PlayALittle, takes the number of
 * nodes and the used memory after a few visits, and compares them at the end. The other tests
 * leave a board during its last move, and make the building of the game scene fail.
 */
using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class SceneHelperTests
{
    private const int Rounds = 25; // each to the game and back
    private const int SettlingRounds = 3;
    /// <summary>
    /// Measured from the visit with index 3 to the one with index 24, so 21 visits share 512 KB,
    /// about 24 KB each.
    /// </summary>
    private const long AllowedGrowth = 512 * 1024;

    /// <summary>Leaves the game at any moment, also while the opponent thinks or a piece moves.</summary>
    [Fact]
    public void Fifty_changes_between_menu_and_game_leak_nothing()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var types = ProjectContext.GetGlobalContext().GetBoundTypes().ToHashSet();
        List<WeakReference> left = [];
        var (nodes, memory) = (0, 0L);
        for (var round = 0; round < Rounds; round++)
        {
            PlayALittle(run, round, left);
            run.Seconds(1);
            // The first visits fill caches and load assets, which would look like a leak if they
            // were counted.
            if (round == SettlingRounds)
            {
                nodes = Nodes(run.World);
                memory = Memory();
            }
        }

        Assert.Equal(nodes, Nodes(run.World));
        Assert.Equal(types, ProjectContext.GetGlobalContext().GetBoundTypes().ToHashSet());
        Assert.False(ProjectContext.Service<InputLocker>().IsLocked);
        // Memory also collects garbage, so it must run before the living scenes are counted below.
        var grown = Memory() - memory;
        Assert.True(grown < AllowedGrowth, $"{grown / 1024} KB more than after the first changes");
        Assert.True(
            left.Count(scene => scene.IsAlive) <= 2,
            $"{left.Count(scene => scene.IsAlive)} of {left.Count} scenes are still held by somebody"
        );
    }

    /// <summary>
    /// Leaves the board one frame later each time. The move's animation may then end on a board that was already left.
    /// </summary>
    [Fact]
    public void A_round_can_be_left_in_every_frame_of_its_last_move()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        var frames = 0;
        // The first pass leaves after 0 frames, the next after 1, and so on. The loop ends when
        // the move has finished the round before the back key arrives, because the key then no
        // longer leads to the menu.
        do
        {
            player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1");
            player.Move(new(ChessSquare.A1, ChessSquare.A8));
            run.Frames(frames++);
            run.Back();
            run.Seconds(0.5);
        } while (run.Scene == "Menu");
        run.Until(() => player.IsOver);
    }

    [Fact]
    public void A_game_scene_that_cannot_be_built_returns_to_the_menu()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var build = run.World.Scenes.Build;
        // Fails for the game scene alone; the menu is still built by the delegate saved above, so
        // there is a scene to return to.
        run.World.Scenes.Build = (name, root) =>
        {
            if (name == "Game")
                throw new InvalidOperationException("no board today");
            build(name, root);
        };
        run.ExpectError("no board today");
        MatchPlayer.StartNewGame(run);
        run.Frames(2);
        // Restored so that the second start can succeed, which shows that the failed one left
        // nothing in its way.
        run.World.Scenes.Build = build;
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
    }

    /// <summary>
    /// Must not be inlined: a reference to the controller left in the caller's frame would keep the
    /// scene alive and look like a leak.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void PlayALittle(TestRun run, int round, List<WeakReference> left)
    {
        if (round == 0)
            MatchPlayer.StartNewGame(run);
        else
            run.Tap("Continue");
        run.Until(() => run.Scene == "Game");
        left.Add(new(ProjectContext.GetInstance<GameController>()));
        run.Seconds(1);
        // Rounds 1, 4, 7 and so on up to 22 also make a move and leave 3, 12, 21 and up to 66
        // frames later, so each meets another moment of the move or the reply.
        if (round % 3 == 1)
        {
            run.Until(() =>
                ProjectContext.Service<GameInputManager>().State is GameInputState.Idle or GameInputState.PieceSelection
            );
            new MatchPlayer(run, round).Move();
            run.Frames(round * 3);
        }
        // One press of the back key may not be enough. After 100 presses, or 50 seconds of game
        // time, the test fails instead of running forever.
        for (var tries = 0; run.Scene == "Game"; tries++)
        {
            Assert.True(tries < 100, "The game cannot be left");
            run.Back();
            run.Seconds(0.5);
        }
        run.Until(() => run.Scene == "Menu");
    }

    /// <summary>
    /// Counts the root and everything below it, so a root without children gives 1.
    /// </summary>
    private static int Nodes(World world)
    {
        var count = 0;
        Count(world.Root);
        return count;

        void Count(Node node)
        {
            count++;
            foreach (var child in node.Children)
                Count(child);
        }
    }

    private static long Memory()
    {
        // An object with a finalizer survives the collection that finds it and is freed by a later
        // one, so a single pass would count too much.
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
