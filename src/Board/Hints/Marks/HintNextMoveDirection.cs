using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>An arrow beside a mark, on the side towards another square.</summary>
public sealed class HintNextMoveDirection : Component
{
    [Authored] private Sprite _arrow = null!;

    /// <param name="angle">Where the other square lies; see <see cref="MarkPlace.Angle"/>.</param>
    /// <param name="isThreat">The arrow comes from there instead of pointing there.</param>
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
