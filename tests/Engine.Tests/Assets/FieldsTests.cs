/*
 * Sets fields of a component by the names that templates use and checks the returned success.
 */
namespace KivoChess.Engine.Tests.Assets;

public sealed class FieldsTests : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_field_can_be_set_by_its_name()
    {
        var lamp = new Node("node").Add<Lamp>();
        Assert.True(
            Fields.Set(lamp, "color", Color.Black) && Fields.Set(lamp, "watts", 5f) && Fields.Set(lamp, "order", 3)
        );
        // Refused are an unknown name, a string for a Color and null for a struct.
        Assert.False(
            Fields.Set(lamp, "colour", Color.Black)
                || Fields.Set(lamp, "color", "black")
                || Fields.Set(lamp, "size", null)
        );
        Assert.Equal((Color.Black, 5f, 3), (lamp.Color, lamp.Watts, lamp.Order));
    }
}
