/*
 * Compares the text of each error record with its exact JSON, including the single space after the
 * first colon. The records are formatted through string interpolation, so ToString is what is
 * tested.
 */
namespace KivoChess.Core.Tests.Problems;

public sealed class FallbackDataTests
{
    [Fact]
    public void Error_records_are_one_line_of_json()
    {
        Assert.Equal(
            """{"Code": 10001,"Available":10,"Required":20}""",
            $"{new StorageFallbackData { AvailableSpace = 10, RequiredStorageSpace = 20 }}"
        );
        Assert.Equal("""{"Code": 10002}""", $"{new NetworkFallbackData()}");
        // Only the exception's message is written, not its type.
        Assert.Equal(
            """{"Code": 10003,"Message":"broken"}""",
            $"{new ExceptionFallbackData(new IOException("broken"))}"
        );
        Assert.Equal("""{"Code": 10004,"Message":"Timeout"}""", $"{new MessageFallbackData("Timeout")}");
        var server = new ServerFallbackData
        {
            Url = "https://a",
            ServerCode = 503,
            Message = "busy",
            Time1s = 4,
        };
        // Time1s is set but must not appear in the text.
        Assert.Equal("""{"Code": 10005,"Message":"busy","ServerCode":503,"Url":"https://a"}""", $"{server}");
    }
}
