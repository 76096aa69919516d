namespace KivoChess.Engine.Tests.Device;

public class WindowPlaceTests
{
    [Theory]
    [InlineData("20 40 300 650 0", "20 40 300 650 0")]
    [InlineData("-300 40 300 650 1", "-300 40 300 650 1")]
    [InlineData("20 40 300 650 3", "20 40 300 650 3")]
    [InlineData("20 40 0 650 0", null)]
    [InlineData("20 40", null)]
    [InlineData("a b c d e", null)]
    [InlineData(null, null)]
    public void A_saved_window_place_is_read_as_it_was_written(string? text, string? place) =>
        Assert.Equal(place, WindowPlace.Parse(text)?.ToString());

    [Theory]
    [InlineData("500 300 400 800 0", "500 220 400 800 0")] // would extend below the monitor
    [InlineData("-50 0 400 800 1", "11 24 400 800 1")]
    [InlineData("1700 30 400 800 0", "1510 30 400 800 0")]
    [InlineData("100 100 1000 2000 0", "100 24 498 996 0")]
    [InlineData("600 100 400 800 0", "600 100 400 800 0")]
    public void A_window_moves_to_the_nearest_position_where_it_is_completely_visible(string place, string inside) =>
        Assert.Equal(inside, WindowPlace.Parse(place)!.Value.Inside(new(11, 24, 1910, 1020)).ToString());

    /// <summary>
    /// Tests with a monitor of 1024 × 768 units. Many systems report a title bar's height only for a visible window, so
    /// it is estimated.
    /// </summary>
    [Theory]
    // At this distance from the upper edge, the saved window already had a title bar, so it is not moved.
    [InlineData("20 30 900 700 0", "20 30 900 700 0")]
    [InlineData("20 61 560 707 0", "20 61 560 707 0")] // a tall window is restored, although a new one is wide
    [InlineData("0 0 900 700 0", "0 61 900 700 0")]
    [InlineData("0 0 1900 1400 0", "0 61 959 707 0")] // saved on a larger monitor
    [InlineData("20 208 900 560 0", "20 168 900 600 0")] // saved when the smallest height was lower
    [InlineData("1000 30 900 700 0", null)] // saved on a monitor that is no longer connected
    public void A_restored_window_leaves_space_for_its_title_bar(string left, string? found)
    {
        using var window = new Window(
            new(DeviceProfile.Tablet, new()),
            new("test", Offscreen: true, FollowsMonitor: true)
        );
        var first = window.Place.ToString();
        window.Place = WindowPlace.Parse(left)!.Value;
        Assert.Equal(found ?? first, window.Place.ToString());
    }

    /// <summary>Tests with a monitor of 1024 × 768 units.</summary>
    [Theory]
    [InlineData(true, 942, 658)]
    [InlineData(false, 494, 707)]
    public void A_new_window_fills_most_of_the_monitor_in_its_shape(bool followsMonitor, int width, int height)
    {
        var screen = new Screen(DeviceProfile.Tablet, new());
        using var window = new Window(screen, new("test", Offscreen: true, FollowsMonitor: followsMonitor));
        Assert.Equal((width, height), (window.Place.Width, window.Place.Height));
        Assert.Equal(followsMonitor ? Orientation.Landscape : Orientation.Portrait, screen.Orientation);
    }
}
