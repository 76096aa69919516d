using System.Text.Json.Serialization;

namespace KivoChess.Desktop;

/// <param name="At">Time of the notification in UTC.</param>
/// <param name="Icon">Name of one of the game's icons.</param>
/// <param name="IsHandedOver">Whether the desktop was told to show the notification.</param>
internal sealed record Notice(
    int Id,
    string Title,
    string Text,
    DateTime At,
    string? Icon = null,
    bool IsHandedOver = false
);

/// <summary>
/// Generated code that reads and writes notifications as JSON. Reflection would slow down the start of the game.
/// </summary>
[JsonSerializable(typeof(List<Notice>))]
internal sealed partial class NoticeJson : JsonSerializerContext;
