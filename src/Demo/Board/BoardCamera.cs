using System.Numerics;

namespace KivoChess.Demo;

/// <summary>
/// The eye on the board. It looks at the board's middle from above White's side. A unit is a tile: x runs to the left,
/// y up, and z towards the viewer.
/// </summary>
/// <param name="Middle">Where the picture shows the middle of the board; y runs up there.</param>
/// <param name="Scale">How large a tile in the middle is.</param>
public readonly record struct BoardCamera(Vector2 Middle, float Scale)
{
    private const float Distance = 20;
    private static readonly (float Sin, float Cos) _viewAngle = MathF.SinCos(58 * MathF.PI / 180);

    /// <summary>How large a tile at this place looks.</summary>
    public float ScaleAt(Vector3 place) => Scale * Distance / (Distance - place.Z * _viewAngle.Cos - place.Y * _viewAngle.Sin);

    public Vector2 Project(Vector3 place) =>
        Middle + ScaleAt(place) * new Vector2(-place.X, place.Y * _viewAngle.Cos - place.Z * _viewAngle.Sin);

    /// <summary>Follows the eye's ray through a point of the picture to where it meets the board.</summary>
    public Vector3 ToBoard(Vector2 point)
    {
        var (x, y) = ((point.X - Middle.X) / (Scale * Distance), (point.Y - Middle.Y) / (Scale * Distance));
        var z = -y * Distance / (_viewAngle.Sin - y * _viewAngle.Cos);
        return new(-x * (Distance - z * _viewAngle.Cos), 0, z);
    }
}
