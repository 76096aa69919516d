using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A corner of a mesh, for pictures with a different colour at each corner.</summary>
/// <param name="Position">Position in the box.</param>
/// <param name="Color">Colour, which is blended with those of the neighbouring corners.</param>
/// <param name="Uv">Position in the picture, as fractions from the lower left.</param>
public readonly record struct UIVertex(Vector2 Position, Color Color, Vector2 Uv);

public static class UIVertices
{
    private static readonly Vector2[] _corners = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)];

    extension(UIGradientUtils)
    {
        /// <summary>Corners of a box as fractions, clockwise from the upper left.</summary>
        public static IReadOnlyList<Vector2> VerticePositions => _corners;

        public static UIVertex Lerp(UIVertex from, UIVertex to, float part) =>
            new(
                Vector2.Lerp(from.Position, to.Position, part),
                Color.FromVector(Vector4.Lerp(from.Color.ToVector(), to.Color.ToVector(), part)),
                Vector2.Lerp(from.Uv, to.Uv, part)
            );
    }
}
