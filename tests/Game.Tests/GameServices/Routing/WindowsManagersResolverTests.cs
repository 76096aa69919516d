/*
 * Checks how WindowsManagersResolver chooses between several window managers, and how an input
 * lock reaches them. Feature builds a second manager beside the scene's own and registers it with
 * the resolver. The tests then open windows in both and read LastRegisteredScreenId, or take a
 * lock and look at the Group of each manager.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Opens windows of a feature together with windows of the scene, which have another manager.</summary>
public sealed class WindowsManagersResolverTests
{
    [Theory]
    [InlineData("Menu")]
    [InlineData("Game")]
    public void The_manager_that_last_opened_a_window_gets_the_back_key_and_touches(string scene)
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        if (scene == "Game")
            new MatchPlayer(run).StartFromMenu();
        run.Seconds(2);
        var (own, resolver) = (Service<WindowsManager>(), Service<WindowsManagersResolver>());
        // Remembered to prove at the end that closing the popups restores exactly this state.
        var (first, screen) = (own.GetTop()!, resolver.LastRegisteredScreenId);
        var feature = Feature(run);

        Message(feature, "feature_first");
        run.Tap("FeatureWindows/AlertPopup/Frame/Card/Button2"); // this button does nothing, but must be reachable
        Message(own, "own");
        run.Tap("Windows/AlertPopup/Frame/Card/Button2");
        feature.Open<LoadingScreen>(isPopup: true);
        run.Seconds(0.5);
        Assert.Equal("loading_screen", resolver.LastRegisteredScreenId);
        Assert.True(run.Shown<LoadingScreen>());
        // The windows were opened in the order feature_first, own, loading_screen, but they close
        // as loading_screen, feature_first, own. The manager that opened last keeps the back key
        // until it has no window left, and then the other one gets it.
        run.Back();
        run.Seconds(0.5);
        Assert.Equal("feature_first", resolver.LastRegisteredScreenId);
        run.Back();
        run.Seconds(0.5);
        Assert.Null(feature.GetTop());
        Assert.Equal(("own", "own"), (own.GetTop()!.ScreenId, resolver.LastRegisteredScreenId));
        run.Back();
        run.Seconds(0.5);
        Assert.Equal((first, screen), (own.GetTop()!, resolver.LastRegisteredScreenId));
        // The scene's window must listen to input again, not just be on top.
        Assert.True(first.IsSubscribed);

        void Message(WindowsManager manager, string id)
        {
            manager.Open<KivoPopupController, KivoPopupData>(
                new(
                    "offline_title",
                    "offline_description",
                    id,
                    new("common_ok", () => manager.Back()),
                    new("common_cancel", () => { })
                ),
                isPopup: true
            );
            // Gives the popup time to open before its id is checked and its buttons are tapped.
            run.Seconds(0.7);
            Assert.Equal(id, resolver.LastRegisteredScreenId);
        }
    }

    [Fact]
    public void A_lock_blocks_all_windows_also_later_ones()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var early = Feature(run);
        // Taken between the two registrations: the early manager must be locked afterwards, and
        // the late one as it registers.
        var held = Service<InputLocker>().LockInput(LockType.UI);
        var late = Feature(run);
        WindowsManager[] all = [Service<WindowsManager>(), early, late];
        Assert.All(all, manager => Assert.True(manager.Node.Get<Group>()!.IsLocked));
        held.Unlock();
        Assert.All(all, manager => Assert.False(manager.Node.Get<Group>()!.IsLocked));
    }

    /// <summary>Creates and registers a manager for windows, as a feature does.</summary>
    private static WindowsManager Feature(TestRun run)
    {
        // Works on a copy, so that each call has its own manager and the loaded asset stays
        // unchanged.
        var manager = run.World.Assets.Load<WindowsManager>("app/feature-windows").Copy();
        manager.Node.KeepAcrossScenes();
        manager.Initialize(
            Service<ILocalizationListener>(),
            [run.World.Assets.Load<UiSceneSettingsBase>("data/menu-windows")]
        );
        // Comes after Initialize, so the resolver gets a manager that is ready for use.
        Service<WindowsManagersResolver>().Register(manager);
        return manager;
    }

    private static T Service<T>()
        where T : class => ProjectContext.GetInstance<T>()!;
}
