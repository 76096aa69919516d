using KivoChess.Engine;

namespace KivoChess.Game.Tests.Lessons;

/// <summary>The small parts that screens carry in their layouts.</summary>
public sealed class ScreenParts : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void What_is_lifted_is_the_thing_itself_unless_it_names_a_part() =>
        Assert.Equal("Button", new Box("Button").Add<OverlayCanvasTarget>().Target!.Name);
}
