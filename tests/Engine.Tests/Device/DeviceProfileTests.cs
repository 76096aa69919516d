namespace KivoChess.Engine.Tests.Device;

public class DeviceProfileTests
{
    [Theory]
    [InlineData("")]
    [InlineData("1 2 3")]
    [InlineData("1 2 3 four")]
    [InlineData("0 -5 0 0")]
    [InlineData("0 NaN 0 0")]
    [InlineData("0 9999 0 0")]
    public void Wrong_insets_are_refused_with_a_hint(string units)
    {
        var problem = Assert.Throws<FormatException>(() => DeviceProfile.Phone.WithInsets(units));
        Assert.Contains("left top right bottom", problem.Message);
    }
}
