/*
 * Feeds lists of words to StartOptions.Read and checks either the device it returns or the
 * exception it throws, without starting the game.
 */
using KivoChess.Desktop;

namespace KivoChess.Native.Tests.Local;

/// <summary>What a player can type behind the game's name.</summary>
public sealed class CommandLine
{
    /// <summary>
    /// Both rows hold the same two options in opposite order and must give the same tablet with a
    /// top inset of 24 times its scale.
    /// </summary>
    [Theory]
    [InlineData("--device", "tablet", "--insets", "0 24 0 10")]
    [InlineData("--insets", "0 24 0 10", "--device", "tablet")]
    public void A_notch_is_kept_whether_the_device_is_named_before_it_or_after(params string[] words)
    {
        var device = StartOptions.Read(words).Device;
        Assert.Equal(("tablet", 24 * device.Scale), (device.Name, device.Insets.Top));
    }

    /// <summary>
    /// Most rows have nothing after the equals sign. "gl" and "german" are present but must be
    /// refused as well.
    /// </summary>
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
    public void A_value_that_is_missing_or_wrong_is_refused(string word) =>
        Assert.Throws<FormatException>(() => StartOptions.Read([word]));

    /// <summary>
    /// A word that starts with two dashes counts as the next option, so "--data --ads" must
    /// complain about "--data" and not use "--ads" as its value.
    /// </summary>
    [Theory]
    [InlineData("--data", "--ads")]
    [InlineData("--insets", "--data", "games")]
    public void The_next_option_is_nobodys_value(params string[] words) =>
        Assert.StartsWith($"{words[0]} needs a value", Assert.Throws<FormatException>(() => StartOptions.Read(words)).Message);
}
