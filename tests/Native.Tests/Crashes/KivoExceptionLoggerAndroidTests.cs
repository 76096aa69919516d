/*
 * Checks how KivoExceptionLoggerAndroid takes apart the texts of an exception: a stack trace into
 * class, method, file and line, and a message into type and reason.
 */
namespace KivoChess.Native.Tests;

public class KivoExceptionLoggerAndroidTests
{
    [Theory]
    [InlineData(
        "Game.Board.Move (int x) (at Assets/Scripts/Board:42)\nSystem.Linq.Sum ()\nGame.App.Run () (at C:\\app\\App.cs:7)",
        "Game.Board Move Board 42, System.Linq Sum System.Linq 0, Game.App Run App.cs 7"
    )]
    [InlineData(
        "Game.Board.Move (int x) [0x00000] in \"<filename unknown>\":0\nnonsense",
        "Game.Board Move Game.Board 0"
    )]
    [InlineData("nonsense", "")]
    [InlineData("", "")]
    public void A_stack_trace_is_split_into_its_calls(string trace, string frames) =>
        Assert.Equal(
            frames,
            string.Join(
                ", ",
                KivoExceptionLoggerAndroid
                    .ParseStackTraceString(trace)
                    .Select(frame => $"{frame.Class} {frame.Method} {frame.File} {frame.Line}")
            )
        );

    /// <summary>
    /// The first colon splits the message, so later ones stay in the reason, which is trimmed.
    /// Without a colon the type is "Exception".
    /// </summary>
    [Theory]
    [InlineData("NullReferenceException:  not set: here ", "NullReferenceException", "not set: here")]
    [InlineData("Boom", "Exception", "Boom")]
    public void A_message_is_split_into_type_and_reason(string message, string name, string reason) =>
        Assert.Equal((name, reason), KivoExceptionLoggerAndroid.GetMessageParts(message));
}
