/*
 * Checks that a target component which names no other part resolves to the box it was added to, by
 * name.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class OverlayCanvasTargetTests : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Without_another_target_the_component_itself_is_drawn_above_the_overlay() =>
        Assert.Equal("Button", new Box("Button").Add<OverlayCanvasTarget>().Target!.Name);
}
