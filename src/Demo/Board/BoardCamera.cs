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
    private static readonly (float Sin, float Cos) _above = MathF.SinCos(58 * MathF.PI / 180);

    /// <summary>How large a tile at this place looks.</summary>
    public float ScaleAt(Vector3 place) => Scale * Distance / (Distance - place.Z * _above.Cos - place.Y * _above.Sin);

    public Vector2 Project(Vector3 place) =>
        Middle + ScaleAt(place) * new Vector2(-place.X, place.Y * _above.Cos - place.Z * _above.Sin);

    /// <summary>Follows the eye's ray through a point of the picture to where it meets the board.</summary>
    public Vector3 ToBoard(Vector2 point)
    {
        var (x, y) = ((point.X - Middle.X) / (Scale * Distance), (point.Y - Middle.Y) / (Scale * Distance));
        var z = -y * Distance / (_above.Sin - y * _above.Cos);
        return new(-x * (Distance - z * _above.Cos), 0, z);
    }
}
