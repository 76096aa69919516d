namespace KivoChess.Native;

/// <param name="Id">The feature's own number; nothing here depends on it.</param>
/// <param name="LargeIcon">The name of an icon that ships with the game.</param>
/// <param name="TimeToShow">By the device's clock.</param>
public sealed record SimpleNotificationData(uint Id, string Title, string Body, string LargeIcon, DateTime TimeToShow);
