/*
 * Checks that a switched-on tag is stored although the static IsLog still answers false, and that
 * tags are collected from attributes.
 */
namespace KivoChess.Core.Tests.Logging;

public sealed class ELogTests : WorldTest
{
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
        // The old content is replaced and the tags come in ordinal order, capital B before the
        // bracket.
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
