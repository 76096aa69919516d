using KivoChess.Engine;

namespace KivoChess.Core.Tests.Problems;

public sealed class KivoCrashlyticsTests : WorldTest, IKivoExceptionLogger
{
    void IKivoExceptionLogger.LogException(string message, string stacktrace) => Calls.Add(message);

    [Fact]
    public void A_repeated_failure_is_reported_again_as_spam_and_then_ignored()
    {
        KivoCrashlytics.Implementation = this;
        var place = new string('x', 100);
        for (var i = 1; i <= 4; i++)
            KivoCrashlytics.LogException($"failure {i}", place + i);
        KivoCrashlytics.LogException("elsewhere", "y");
        Frame();
        Assert.Equal(["failure 1", "[spam] failure 2", "elsewhere"], Calls);
    }

    [Fact]
    public void Exceptions_in_the_log_are_reported_and_plain_errors_are_not()
    {
        KivoCrashlytics.Implementation = this;
        new Node("crash reports").Add<KivoCrashlytics>();
        new Node("a second one").Add<KivoCrashlytics>();
        World.Log.Error("plain");
        World.Post(() => throw new InvalidOperationException("thrown"));
        Frame();
        Frame();
        Assert.Equal(["InvalidOperationException: thrown"], Calls.Select(call => call.Split(" [")[0]));
    }

    [Fact]
    public void Error_records_are_one_line_of_json()
    {
        Assert.Equal(
            """{"Code": 10001,"Available":10,"Required":20}""",
            $"{new StorageFallbackData { AvailableSpace = 10, RequiredStorageSpace = 20 }}"
        );
        Assert.Equal("""{"Code": 10002}""", $"{new NetworkFallbackData()}");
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
        Assert.Equal("""{"Code": 10005,"Message":"busy","ServerCode":503,"Url":"https://a"}""", $"{server}");
    }

    [Fact]
    public void Tagged_log_messages_are_always_off_but_their_tags_can_be_collected()
    {
        ELog.SetLog("[test]", true);
        Assert.False(ELog.IsLog("[test]"));
        Assert.True(ELog.GetCurrent().IsLogEnabled("[test]"));
        Assert.Empty(Logged);

        List<string> tags = ["old"];
        ELog.UpdateLogTags(tags);
        Assert.DoesNotContain("old", tags);
        Assert.Equal(["Board", "[b]", "[test]"], tags.Where(tag => tag is "[test]" or "[b]" or "Board"));
    }

    [ELog("[test]", "[b]")]
    private sealed class Tagged;

    [ELogsEnum]
    private enum Tags
    {
        Board,
    }
}
