/*
 * Checks that EDebug.LogError writes nothing to the log that WorldTest collects.
 */
using KivoChess.Core;

namespace KivoChess.Spares.Tests;

public sealed class EDebugTests : WorldTest
{
    [Fact]
    public void Messages_for_developers_are_not_written()
    {
        EDebug.LogError("never");
        Assert.Empty(Logged);
    }
}
