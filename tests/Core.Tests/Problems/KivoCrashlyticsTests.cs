/*
 * Checks which failures reach the crash reporter. The test class is itself the reporter and
 * collects each message in Calls.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Problems;

public sealed class KivoCrashlyticsTests : WorldTest, IKivoExceptionLogger
{
    void IKivoExceptionLogger.LogException(string message, string stacktrace) => Calls.Add(message);

    [Fact]
    public void A_repeated_failure_is_reported_again_as_spam_and_then_ignored()
    {
        KivoCrashlytics.Implementation = this;
        // The traces differ only after 100 equal characters and still count as one failure, so the
        // second is marked as spam and the third and fourth are dropped.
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
        // Despite two components, the exception must be reported only once.
        new Node("a second one").Add<KivoCrashlytics>();
        World.Log.Error("plain");
        World.Post(() => throw new InvalidOperationException("thrown"));
        Frame();
        Frame();
        Assert.Equal(["InvalidOperationException: thrown"], Calls.Select(call => call.Split(" [")[0]));
    }
}
