/*
 * Checks when downloaded packs are accepted for an event. One test saves newer screens while the
 * old ones are loading; the others let the game reject the levels through PackError, which must be
 * set before the session starts.
 */
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

public sealed class LiveOpsEventPackagesValidationManagerTests
{
    /// <summary>The old screens are still valid, and the texts that are already loaded belong to them.</summary>
    [Fact]
    public void Newer_screens_that_arrive_while_the_old_ones_are_being_loaded_wait_for_the_next_start()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Run.Restart();
        world.Run.Until(() => EventPlayer.IsLoadingPictures);
        // The version is noted first, so that the last line can show whether the newer pack took
        // its place.
        var (packs, screens) = (world.Controller.ResourceManager, new PackId(LiveOpsResourceType.ResourcePack, 1));
        var old = packs.GetResourceVersion(screens);
        // The bytes are those of the current pack, so only the version differs.
        packs.SaveResource(
            File.ReadAllBytes(packs.GetResourceFile(screens.Id, screens.Type)),
            screens,
            "2026-03-19T00:00:00Z",
            toUpdate: true
        );
        // Announces the saved pack in the middle of loading, the moment at which a switch would
        // mix old and new screens.
        world.Event.PackagesValidation.SetPackageDownloaded(screens.Type);
        Assert.Equal(old, packs.GetResourceVersion(screens));
    }

    [Fact]
    public void Rejected_levels_prevent_the_event_from_opening()
    {
        using var world = new EventWorld();
        world.Game.PackError = "level_7";
        world.Offer(1, EventWorld.Yesterday).StartSession();
        // The event itself still starts; only its full screens stay closed.
        Assert.Equal((Started, false), (world.Event.State, world.Event.CanShowFullUi));
        Assert.Contains(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_validation_error", StringComparison.Ordinal)
            && report.Contains("level_7", StringComparison.Ordinal)
        );
        Assert.False(world.Controller.OpenLiveOpsFromBanner());
    }

    [Fact]
    public void Rejected_levels_are_checked_again_at_the_next_start()
    {
        using var world = new EventWorld();
        world.Game.PackError = "level_7";
        world.Offer(1, EventWorld.Yesterday).StartSession();
        Assert.False(world.Event.CanShowFullUi);
        // The test does not clear PackError itself, so the different result comes with the
        // restart.
        world.Run.Restart(); // the damaged pack has been downloaded again
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }
}
