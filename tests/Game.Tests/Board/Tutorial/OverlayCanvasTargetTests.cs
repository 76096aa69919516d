using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Tests small components that are used in the templates of screens.</summary>
public sealed class OverlayCanvasTargetTests : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_component_above_the_overlay_can_name_the_part_to_show() =>
        Assert.Equal("Button", new Box("Button").Add<OverlayCanvasTarget>().Target!.Name);
}
