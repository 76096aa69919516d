namespace KivoChess.Native;

/// <param name="Id">Number for the caller's own use. It has no effect on the notification.</param>
/// <param name="LargeIcon">Name of an icon that is shipped with the game.</param>
/// <param name="TimeToShow">Time in the device's time zone.</param>
public sealed record SimpleNotificationData(uint Id, string Title, string Body, string LargeIcon, DateTime TimeToShow);
