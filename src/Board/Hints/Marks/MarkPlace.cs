using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Position and sorting order of a symbol on a tile.</summary>
/// <param name="Order">Sorting order of the pieces in the tile's row, or of the piece on the tile.</param>
public readonly record struct MarkPlace(Vector3 Position, int Order)
{
    private const float DepthPerLevel = 0.001f;

    public static MarkPlace On(ChessSquare square) =>
        new(BoardPlaces.Centre(square), BoardSortingOrders.OfPieceInRow((int)square / 8));

    public MarkPlace MovedRight(float distance) => this + new Vector2(distance, 0);

    public static MarkPlace operator +(MarkPlace place, Vector2 offset) =>
        place with
        {
            Position = place.Position + new Vector3(offset, 0),
        };

    /// <summary>
    /// Shows a picture at this position. Pictures with a higher <paramref name="level"/> cover others on the same tile.
    /// </summary>
    public void Put(Sprite mark, float scale, Color color, int level = 0)
    {
        mark.Node.Position = PositionAt(level);
        mark.Node.Scale = new(scale);
        mark.Color = color;
        mark.Order = new DrawOrder(Order);
    }

    public Vector3 PositionAt(int level) => Position with { Z = -DepthPerLevel * (level + 1) };

    /// <summary>Returns the rotation in degrees that makes an upward arrow point from one square to another.</summary>
    public static float Angle(ChessSquare from, ChessSquare to)
    {
        var direction = BoardPlaces.Centre(to) - BoardPlaces.Centre(from);
        return MathF.Atan2(-direction.X, direction.Y) * (180 / MathF.PI);
    }
}
