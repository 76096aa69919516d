namespace KivoChess.DailyChallenge;

/// <param name="LargeIcon">The name of an icon that ships with the app.</param>
/// <param name="TimeToShow">By the device's clock.</param>
public sealed record NotificationData(uint Id, string Title, string Body, string LargeIcon, DateTime TimeToShow);

public interface IDailyChallengeNotificationAdapter
{
    /// <summary>The reminders of the coming days are to be planned anew.</summary>
    event Action? NotificationsRequest;

    /// <summary>These take the place of all that were planned before.</summary>
    void AddNotifications(IReadOnlyList<NotificationData> notifications);
}
