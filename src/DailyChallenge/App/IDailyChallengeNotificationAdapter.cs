namespace KivoChess.DailyChallenge;

/// <param name="LargeIcon">Name of an icon of the app.</param>
/// <param name="TimeToShow">In local time.</param>
public sealed record NotificationData(uint Id, string Title, string Body, string LargeIcon, DateTime TimeToShow);

public interface IDailyChallengeNotificationAdapter
{
    /// <summary>Raised when the reminders for the next days have to be planned again.</summary>
    event Action? NotificationsRequest;

    /// <summary>Replaces all planned reminders.</summary>
    void AddNotifications(IReadOnlyList<NotificationData> notifications);
}
