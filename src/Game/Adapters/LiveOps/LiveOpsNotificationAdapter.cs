/*
 * Keeps the device's reminders in step with the event by rebuilding them whole. The constructor
 * subscribes Plan to three events of the controller and to the app's session changes, and each run
 * replaces what the scheduler holds with the notifier's current list.
 */
using KivoChess.Core;
using KivoChess.LiveOps;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>
/// Schedules the reminders of the current event on the device, again after each change of the event or its progress.
/// </summary>
public sealed class LiveOpsNotificationAdapter
{
    private readonly LiveOpsController _controller;
    private readonly SimpleNotificationsScheduler _scheduler;

    public LiveOpsNotificationAdapter(LiveOpsController controller, ILiveOpsAppStateSender app, IDataProvider settings)
    {
        _controller = controller;
        _scheduler = new("liveops_notifications", "LiveOps notifications", settings);
        controller.EventChanged += Plan;
        controller.EventInitializationStateChanged += _ => Plan();
        controller.ProgressChanged += Plan;
        app.SessionChanged += Plan;
    }

    public void Plan()
    {
        // Cancelling comes before the checks, so when there is no event or the notifier returns
        // null, the old reminders go and nothing replaces them.
        _scheduler.CancelNotifications();
        if (_controller.CurrentEvent is not { } current || _controller.Notifier.GetNotifications() is not { } reminders)
            return;
        // Any type other than map gets the postcard icon.
        var icon = current.EventType == LiveOpsEventType.map ? "map" : "postcard";
        foreach (var one in reminders)
            _scheduler.SendNotification(new(one.Id, one.Title, one.Text, icon, one.TimeToShow));
    }
}
