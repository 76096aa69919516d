using System.Text.Json.Serialization;

namespace KivoChess.Desktop;

/// <param name="At">UTC.</param>
/// <param name="Icon">One of the game's icons.</param>
/// <param name="IsHandedOver">The desktop will show it, or has done so.</param>
internal sealed record Notice(int Id, string Title, string Text, DateTime At, string? Icon = null, bool IsHandedOver = false);

/// <summary>Code made by the compiler reads and writes them: the library's own way costs the start of the game too much.</summary>
[JsonSerializable(typeof(List<Notice>))]
internal sealed partial class NoticeJson : JsonSerializerContext;
