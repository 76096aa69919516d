using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// A small arrow on a tile. It points to a piece that could be captured from there, or shows from where an attack
/// comes.
/// </summary>
public sealed class HintNextMoveDirection : Component
{
    [Authored]
    private Sprite _arrow = null!;

    /// <param name="angle">
    /// Rotation in degrees that points to the other piece; see <see cref="MarkPlace.Angle"/>.
    /// </param>
    /// <param name="isThreat">
    /// Whether the other piece attacks this tile, so that the arrow points from that piece to the tile. Otherwise it
    /// points to the piece.
    /// </param>
    public void Show(MarkPlace place, float angle, in MarkStyle style, bool isThreat, Color color)
    {
        Node.Position = place.PositionAt(0);
        Node.Turn = angle;
        _arrow.Node.Position = new Vector3(0, style.ArrowDistance, 0);
        _arrow.Node.Turn = isThreat ? 180 : 0;
        _arrow.Node.Scale = new(style.ArrowScale);
        _arrow.Color = color;
        Order = new(place.Order);
    }

    public DrawOrder Order
    {
        set => _arrow.Order = value;
    }
}
