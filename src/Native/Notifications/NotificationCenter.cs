using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>How prominently the device shows the notifications of a channel.</summary>
public enum NotificationImportance
{
    None = 0,
    Low = 2,
    Default = 3,
    High = 4,
}

/// <summary>Schedules notifications on the device. They appear on time even if the game is closed.</summary>
internal static class NotificationCenter
{
    private const string Class = "com.kivolane.notifications.NotificationCenter";

    private static NativeBridge Native => World.Current.Native;

    /// <summary>Adds a channel, which the player can switch off in the device's settings.</summary>
    public static void RegisterChannel(string id, string name, string description, NotificationImportance importance) =>
        Native.Call(Class, "RegisterChannel", id, name, description, (int)importance);

    /// <summary>Schedules a notification. Returns its id, or 0 or less if it was refused.</summary>
    public static int Schedule(string channelId, SimpleNotificationData data) =>
        Native.Call<int>(Class, "Schedule", channelId, data.Title, data.Body, data.LargeIcon, data.TimeToShow);

    /// <summary>Cancels a scheduled notification, and removes it if it is already shown.</summary>
    public static void Cancel(int id) => Native.Call(Class, "Cancel", id);
}
