using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>An arrow beside a mark, which shows the direction of another square.</summary>
public sealed class HintNextMoveDirection : Component
{
    [Authored] private Sprite _arrow = null!;

    /// <param name="angle">Direction of the other square; see <see cref="MarkPlace.Angle"/>.</param>
    /// <param name="isThreat">Whether the arrow points from the other square to the mark. Otherwise it points to the other square.</param>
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

    public DrawOrder Order { set => _arrow.Order = value; }
}
