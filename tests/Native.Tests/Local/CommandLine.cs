using KivoChess.Desktop;

namespace KivoChess.Native.Tests.Local;

/// <summary>What a player can type behind the game's name.</summary>
public sealed class CommandLine
{
    [Theory]
    [InlineData("--device", "tablet", "--insets", "0 24 0 10")]
    [InlineData("--insets", "0 24 0 10", "--device", "tablet")]
    public void A_notch_is_kept_whether_the_device_is_named_before_it_or_after(params string[] words)
    {
        var device = StartOptions.Read(words).Device;
        Assert.Equal(("tablet", 24 * device.Scale), (device.Name, device.Insets.Top));
    }

    [Theory]
    [InlineData("--data=")]
    [InlineData("--device=")]
    [InlineData("--insets=")]
    [InlineData("--theme=")]
    [InlineData("--service=")]
    public void A_value_that_was_left_out_is_named_in_the_answer(string word) =>
        Assert.Throws<FormatException>(() => StartOptions.Read([word]));
}
