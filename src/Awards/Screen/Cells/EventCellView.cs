using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Shows an award from an event or tournament with the date when it was won.</summary>
public sealed class EventCellView : AwardsCellAbstract
{
    [Authored]
    private Label _textTime = null!;

    protected override void ShowData(AwardCellData data) => _textTime.Text = data.Line;
}
