/*
 * Checks that the first occurrence of a link's text, trimmed of spaces, is wrapped in an anchor
 * tag, and that a text without the link stays unchanged. Parentheses are ordinary characters here.
 */
using KivoChess.Native;

namespace KivoChess.Spares.Tests;

public sealed class KivoTextWithLinksTests
{
    [Theory]
    [InlineData("Read the terms. These terms count.", " terms ", "Read the <a>terms</a>. These terms count.")]
    [InlineData("We keep (almost) nothing.", "(almost)", "We keep <a>(almost)</a> nothing.")]
    [InlineData("We keep nothing.", "terms", "We keep nothing.")]
    public void The_first_occurrence_of_a_link_is_marked(string text, string link, string marked) =>
        Assert.Equal(marked, new KivoTextWithLinks(text, [new("page", link)]).Message);
}
