/*
 * Checks that a difference of 0.00001 counts by default but not with a tolerance of 0.01, and that
 * EqualsXY ignores Z.
 */
using System.Numerics;
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

public sealed class VectorExtTests
{
    [Fact]
    public void Vectors_are_equal_within_the_tolerance()
    {
        Assert.False(Vector2.Zero.EqualsXY(new(0.00001f, 0)));
        Assert.True(Vector2.Zero.EqualsXY(new(0.00001f, 0), 0.01f));
        Assert.True(Vector3.Zero.EqualsXY(new(0, 0, 5)));
        Assert.False(Vector3.Zero.EqualsXYZ(new(0, 0, 5)));
    }
}
