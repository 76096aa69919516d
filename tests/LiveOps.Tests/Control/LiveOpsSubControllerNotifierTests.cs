/*
 * Checks which evening reminders are planned while a player ignores, opens, plays and completes an
 * event. The notification adapter reacts to the controller and the game, and a fake device records
 * what it schedules and cancels.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

/// <summary>Notifications about an event while the game is closed.</summary>
public sealed class LiveOpsSubControllerNotifierTests
{
    private const string FirstEvening = "03-19 18:58";
    private const string SecondEvening = "03-20 18:58";
    /// <summary>
    /// The event starts on 19 March at 07:00 and lasts 14 days, so this is the last evening before
    /// it ends on 2 April.
    /// </summary>
    private const string LastEvening = "04-01 18:58";

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Reminders_depend_on_the_progress_in_the_event(int type)
    {
        using var world = new EventWorld().Offer(1, "2026-03-19T07:00:00Z", type: type);
        var device = new Device();
        world.Run.World.Native.Register("com.kivolane.notifications.NotificationCenter", device);
        _ = new LiveOpsNotificationAdapter(world.Controller, world.Game, EventWorld.Settings);
        world.StartSession();
        Assert.Contains(FirstEvening, device.Planned.Values);
        Assert.DoesNotContain(LastEvening, device.Planned.Values);

        Assert.True(world.Controller.OpenLiveOpsFromBanner());
        Assert.DoesNotContain(FirstEvening, device.Planned.Values);
        Assert.Contains(SecondEvening, device.Planned.Values);

        world.Game.Win("a");
        Assert.Contains(LastEvening, device.Planned.Values);

        // The default level pack has three levels, so these two wins complete the event and no
        // reminder may remain.
        world.Game.Win("b");
        world.Game.Win("c");
        Assert.Empty(device.Planned);
    }

    public sealed class Device : NativePlugin
    {
        private int _last;

        public Dictionary<int, string> Planned { get; } = [];

        public int Schedule(string channel, string title, string body, string icon, DateTime time)
        {
            // Ids count up from 1 and are not reused, so Cancel removes exactly the notification
            // that received the id.
            Planned[++_last] = time.ToString("MM-dd HH:mm", CultureInfo.InvariantCulture);
            return _last;
        }

        public void Cancel(int id) => Planned.Remove(id);

        public void RegisterChannel(string id, string name, string description, int importance) { }
    }
}
