using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>How much a channel of notifications may ask for attention.</summary>
public enum NotificationImportance { None = 0, Low = 2, Default = 3, High = 4 }

/// <summary>The device's own notifications. They show at their time, also while the game is closed.</summary>
internal static class NotificationCenter
{
    private const string Class = "com.kivolane.notifications.NotificationCenter";

    private static NativeBridge Native => World.Current.Native;

    /// <summary>The player can switch each channel off in the device's settings.</summary>
    public static void RegisterChannel(string id, string name, string description, NotificationImportance importance) =>
        Native.Call(Class, "RegisterChannel", id, name, description, (int)importance);

    /// <summary>Answers the notification's id; 0 or less when it was refused.</summary>
    public static int Schedule(string channelId, SimpleNotificationData data) =>
        Native.Call<int>(Class, "Schedule", channelId, data.Title, data.Body, data.LargeIcon, data.TimeToShow);

    /// <summary>Takes it out of the plan, and off the screen.</summary>
    public static void Cancel(int id) => Native.Call(Class, "Cancel", id);
}
