using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>Saves which reminders of the board aids were shown in one game.</summary>
[KivoSerializerContainer(5, classId: 6, containerVersion: 1)]
public sealed class HintsReminderData
{
    // 1 if this reminder was shown, otherwise 0.
    [KivoSerializerField(1)]
    public byte StartTooltipShown { get; set; }

    [KivoSerializerField(2)]
    public byte CaptureTooltipShown { get; set; }

    [KivoSerializerField(3)]
    public int GameNumber { get; set; }

    public bool ShowStartTooltip => StartTooltipShown == 0;
    public bool ShowCaptureTooltip => CaptureTooltipShown == 0;
}
