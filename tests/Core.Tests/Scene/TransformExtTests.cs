/*
 * Moves, scales and flips a node whose parent is shifted and enlarged, so that world and local
 * values differ.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Scene;

public sealed class TransformExtTests : WorldTest
{
    [Fact]
    public void Positions_are_set_relative_to_the_world_and_scales_relative_to_the_parent()
    {
        var node = new Node("node", new Node("parent") { Position = new(10, 0, 0), Scale = new(2) });
        node.SetPositionX(14);
        node.AddPositionY(4);
        node.SetPositionZ(1);
        // In the parent, x is (14 - 10) / 2 = 2 and y is 4 / 2 = 2, while z stays 1 because the
        // scale has no z.
        Assert.Equal((new Vector3(14, 4, 1), new Vector3(2, 2, 1)), (node.WorldPosition, node.Position));
        node.SetScaleX(3);
        node.FlipX();
        Assert.Equal(new(-3, 1), node.Scale);
    }
}
