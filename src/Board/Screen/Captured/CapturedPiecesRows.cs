using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// Arranges a player's captured pieces on large screens: the pawns in one row and all others in another. In an upright
/// window, both rows are smaller and side by side, because there is only a strip above the board.
/// </summary>
public sealed class CapturedPiecesRows : DeviceSpecificComponent
{
    private const float UprightScale = 0.66f;

    /// <summary>
    /// Whether the computer has captured the pieces. They are below its name, or at the right edge of an upright
    /// window. The player's are above the name, or at the left edge.
    /// </summary>
    [Authored]
    private bool _isComputers;

    [Authored]
    private Stack _rows = null!;

    protected override void OnAwake() => Arrange();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation) => Arrange();

    private void Arrange()
    {
        var isUpright = !ScreenUtils.IsLandscape;
        var end = _isComputers ? 1 : 0;
        _rows.Axis = isUpright ? Axis.Right : Axis.Down;
        Node.Get<Stack>()!.Align = isUpright ? new(end, 0.5f) : new(0, end);
        Node.Scale = new(isUpright ? UprightScale : 1);
    }
}
