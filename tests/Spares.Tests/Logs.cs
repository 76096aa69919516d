/*
 * Checks how StringBuilderLog orders and filters its messages, and that EDebug writes nothing to
 * the log.
 */
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

public sealed class Logs : WorldTest
{
    [Fact]
    public void A_kept_log_puts_the_worst_first()
    {
        var log = new StringBuilderLog();
        Assert.Equal("", log.GetLog());
        log.Log("note");
        log.LogWarning("warning");
        log.LogError("error");
        log.LogAssert("assertion");
        log.LogError("another");
        // Messages are grouped by kind: errors, assertions, warnings, then notes. Within a kind
        // they keep their order, so "another" comes second although it was logged last.
        Assert.Equal(["error", "another", "assertion", "warning", "note"], log.GetLog().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries));
        // Each message ends with a line break, even the last one, which is why the check above
        // removes empty entries.
        Assert.Equal("warning" + Environment.NewLine, log.GetLog(StringBuilderLog.LogType.Warning));
        Assert.Throws<ArgumentOutOfRangeException>("logType", () => log.GetLog((StringBuilderLog.LogType)9));
    }

    [Fact]
    public void Notes_for_developers_are_switched_off()
    {
        // Even an error must not arrive in the log that the test reads.
        EDebug.LogError("never");
        Assert.Empty(Logged);
    }
}
