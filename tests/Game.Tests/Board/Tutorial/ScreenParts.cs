using KivoChess.Engine;

namespace KivoChess.Game.Tests.Lessons;

/// <summary>The small parts that screens carry in their layouts.</summary>
public sealed class ScreenParts : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_moving_object_comes_from_above_whatever_the_speed_of_the_game()
    {
        _world.Clock.Speed = 0;
        var box = new Box("Card") { Offset = new(10, 20) };
        box.Add<MovingObject>();
        Step(0);
        Assert.Equal(new(10, 320), box.Offset);
        Step(0.3);
        Assert.Equal(320, box.Offset.Y, 0.01);
        Step(0.3);
        Assert.InRange(box.Offset.Y, 21, 319);
        for (var i = 0; i < 3; i++) Step(0.25);
        Assert.Equal(new(10, 20), box.Offset);
    }

    [Fact]
    public void What_is_lifted_is_the_thing_itself_unless_it_names_a_part() =>
        Assert.Equal("Button", new Box("Button").Add<OverlayCanvasTarget>().Target!.Name);

    private void Step(double seconds)
    {
        _world.Clock.StepBy(seconds);
        _world.Frame();
    }
}
