namespace KivoChess.Engine.Tests.Device;

public class ScreenTests
{
    [Theory]
    [InlineData("phone", 375, 812.5)]
    [InlineData("phone-short", 375, 667)]
    [InlineData("tablet", 834, 1194)]
    public void Each_device_has_the_size_in_units_that_its_layouts_are_drawn_for(
        string name,
        double width,
        double height
    )
    {
        var screen = new Screen(DeviceProfile.Named(name), new());
        Assert.Equal(width, screen.Pixels.X / screen.Scale, 0.001);
        Assert.Equal(height, screen.Pixels.Y / screen.Scale, 0.001);
    }

    [Fact]
    public void Rotating_a_tablet_swaps_its_sides_and_insets_and_waits_while_rotation_is_not_allowed()
    {
        var screen = new Screen(DeviceProfile.Tablet.WithInsets("0 24 0 10"), new());
        var turns = 0;
        screen.Resized += () => turns++;
        Assert.Equal(new Rect(0, 20, 1668, 2388 - 68), screen.SafeArea);

        screen.RotationAllowed = false;
        screen.Rotate(Orientation.Landscape);
        Assert.Equal((0, new(1668, 2388)), (turns, screen.Pixels));
        screen.RotationAllowed = true;
        Assert.Equal((1, new(2388, 1668)), (turns, screen.Pixels));
        Assert.Equal(new Rect(48, 0, 2388 - 68, 1668), screen.SafeArea);

        var phone = new Screen(DeviceProfile.Phone, new());
        phone.Rotate(Orientation.Landscape);
        Assert.Equal(Orientation.Portrait, phone.Orientation);
    }

    [Theory]
    [InlineData(1920, 1080, 2965, 1668)]
    [InlineData(900, 1400, 1668, 2594)]
    [InlineData(1000, 1000, 2388, 2388)] // portrait, because the board is larger in that orientation
    [InlineData(1040, 1000, 2388, 2296)]
    [InlineData(1, 1, 1668, 2388)]
    [InlineData(1, 2000, 1668, 7164)] // a tiling window manager can set any size
    public void A_tablets_screen_gets_the_shape_of_its_window(float width, float height, int pixelsX, int pixelsY)
    {
        var screen = new Screen(DeviceProfile.Tablet, new());
        screen.Resize(new(width, height), 1);
        Assert.Equal(new(pixelsX, pixelsY), screen.Pixels);
        Assert.Equal(width > height * 1.03f ? Orientation.Landscape : Orientation.Portrait, screen.Orientation);
        Assert.Equal(screen.PixelsWithoutMargin, screen.SafeArea.Size);
    }

    [Fact]
    public void While_rotation_is_not_allowed_a_tablets_screen_still_fills_the_window_and_is_rotated_afterwards()
    {
        var screen = new Screen(DeviceProfile.Tablet, new());
        screen.Resize(new(1400, 900), 1);
        screen.RotationAllowed = false;
        screen.Resize(new(900, 1400), 1);
        Assert.Equal((Orientation.Landscape, new(2388, 3714)), (screen.Orientation, screen.Pixels));
        screen.RotationAllowed = true;
        Assert.Equal((Orientation.Portrait, new(1668, 2594)), (screen.Orientation, screen.Pixels));
    }
}
