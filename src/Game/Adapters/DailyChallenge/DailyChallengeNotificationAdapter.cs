/*
 * Turns each session start into a request for reminders, and hands the list it is given to the
 * device's scheduler. Initialize only raises NotificationsRequest, so without a subscriber it
 * changes nothing. The daily challenge's set-up therefore calls it again once the controller is
 * initialised.
 */
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>
/// Schedules the daily challenge's reminders on the device. They are replaced at the start of each session.
/// </summary>
public sealed class DailyChallengeNotificationAdapter : IDailyChallengeNotificationAdapter
{
    private readonly SimpleNotificationsScheduler _scheduler;

    public DailyChallengeNotificationAdapter(IDataProvider dataProvider, IKivoAppInfo appController)
    {
        _scheduler = new("dc_notifications", "Daily Challenge notifications", dataProvider);
        appController.SessionStateChanged += state =>
        {
            if (state == KivoSessionState.started)
                Initialize();
        };
    }

    public event Action? NotificationsRequest;

    public void Initialize() => NotificationsRequest?.Invoke();

    public void AddNotifications(IReadOnlyList<NotificationData> notifications)
    {
        World.Current.Log.Info($"The daily challenge schedules {notifications.Count} reminders");
        // Cancelling first keeps reminders from piling up; an empty list just removes the old
        // ones.
        _scheduler.CancelNotifications();
        foreach (var one in notifications)
            _scheduler.SendNotification(new(one.Id, one.Title, one.Body, one.LargeIcon, one.TimeToShow));
    }
}
