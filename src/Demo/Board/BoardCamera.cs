using System.Numerics;

namespace KivoChess.Demo;

/// <summary>
/// Camera that looks at the middle of the board, from above White's side. One unit is one tile. X goes to the left, Y
/// up, and Z towards the viewer.
/// </summary>
/// <param name="Middle">Position of the middle of the board in the picture, where Y goes up.</param>
/// <param name="Scale">Size of a tile in the middle of the board.</param>
public readonly record struct BoardCamera(Vector2 Middle, float Scale)
{
    private const float Distance = 20;
    private static readonly (float Sin, float Cos) _viewAngle = MathF.SinCos(58 * MathF.PI / 180);

    /// <summary>Returns the size of a tile at this place in the picture.</summary>
    public float ScaleAt(Vector3 place) =>
        Scale * Distance / (Distance - place.Z * _viewAngle.Cos - place.Y * _viewAngle.Sin);

    public Vector2 Project(Vector3 place) =>
        Middle + ScaleAt(place) * new Vector2(-place.X, place.Y * _viewAngle.Cos - place.Z * _viewAngle.Sin);

    /// <summary>Returns the point of the board that is visible at a point of the picture.</summary>
    public Vector3 ToBoard(Vector2 point)
    {
        var (x, y) = ((point.X - Middle.X) / (Scale * Distance), (point.Y - Middle.Y) / (Scale * Distance));
        var z = -y * Distance / (_viewAngle.Sin - y * _viewAngle.Cos);
        return new(-x * (Distance - z * _viewAngle.Cos), 0, z);
    }
}
