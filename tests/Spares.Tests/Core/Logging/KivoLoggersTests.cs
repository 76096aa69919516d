/*
 * Checks that StringBuilderLog groups its messages by severity, with errors first, then
 * assertions, warnings and notes.
 */
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

public sealed class KivoLoggersTests : WorldTest
{
    [Fact]
    public void A_collected_log_starts_with_the_worst_messages()
    {
        var log = new StringBuilderLog();
        Assert.Equal("", log.GetLog());
        log.Log("note");
        log.LogWarning("warning");
        log.LogError("error");
        log.LogAssert("assertion");
        log.LogError("another");
        // Within a group the order of writing is kept, so "another" follows "error" although an
        // assertion was logged between them.
        Assert.Equal(
            ["error", "another", "assertion", "warning", "note"],
            log.GetLog().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)
        );
        Assert.Equal("warning" + Environment.NewLine, log.GetLog(StringBuilderLog.LogType.Warning));
        Assert.Throws<ArgumentOutOfRangeException>("logType", () => log.GetLog((StringBuilderLog.LogType)9));
    }
}
