/*
 * Passes words to StartOptions.Read as a command line would and checks the resulting device or the
 * FormatException. Nothing is started, so each case depends only on its words.
 */
using KivoChess.Desktop;

namespace KivoChess.Native.Tests.Desktop;

/// <summary>Checks the options on the command line.</summary>
public sealed class StartOptionsTests
{
    [Theory]
    [InlineData("--device", "tablet", "--insets", "0 24 0 10")]
    [InlineData("--insets", "0 24 0 10", "--device", "tablet")]
    public void The_options_for_insets_and_device_work_in_either_order(params string[] words)
    {
        var device = StartOptions.Read(words).Device;
        // The second of the four insets is the top one. It is multiplied by the scale of the
        // device, so this fails if the insets are computed with the scale of a device other than
        // the tablet.
        Assert.Equal(("tablet", 24 * device.Scale), (device.Name, device.Insets.Top));
    }

    [Theory]
    [InlineData("--data=")]
    [InlineData("--device=")]
    [InlineData("--insets=")]
    [InlineData("--theme=")]
    [InlineData("--draw=")]
    [InlineData("--draw=gl")]
    [InlineData("--service=")]
    [InlineData("--language=")]
    [InlineData("--language=german")]
    public void An_option_with_a_missing_or_wrong_value_is_refused(string word) =>
        Assert.Throws<FormatException>(() => StartOptions.Read([word]));

    /// <summary>
    /// The error must name the first option, the one left without a value, even where a later
    /// option has one, as in "--data games".
    /// </summary>
    [Theory]
    [InlineData("--data", "--ads")]
    [InlineData("--insets", "--data", "games")]
    public void An_option_does_not_take_the_next_option_as_its_value(params string[] words) =>
        Assert.StartsWith(
            $"{words[0]} needs a value",
            Assert.Throws<FormatException>(() => StartOptions.Read(words)).Message
        );
}
