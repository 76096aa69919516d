using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>A prize, with the day on which it was won.</summary>
public sealed class EventCellView : AwardsCellAbstract
{
    [Authored] private Label _textTime = null!;

    protected override void ShowData(AwardCellData data) => _textTime.Text = data.Line;
}
