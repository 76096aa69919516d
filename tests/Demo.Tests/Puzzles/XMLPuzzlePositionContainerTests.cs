/*
 * Checks that a puzzle file is read despite a document type, which XML readers in .NET refuse by
 * default, and that line breaks and double spaces around and within a position are reduced.
 */
namespace KivoChess.Demo.Tests;

public class XMLPuzzlePositionContainerTests
{
    [Fact]
    public void A_puzzle_file_can_have_a_document_type_and_extra_spaces()
    {
        var file = """
            <!DOCTYPE PuzzleLevel>
            <PuzzleLevel name="Corner"><BoardPositions><Position><FENorEPD>
              7k/8/8/8/8/8/8/K7  w -  - 0 1
            </FENorEPD></Position></BoardPositions></PuzzleLevel>
            """;
        var level = XMLPuzzlePositionContainer.Read(System.Text.Encoding.UTF8.GetBytes(file));
        Assert.Equal(("Corner", "7k/8/8/8/8/8/8/K7 w - - 0 1"), (level.Name, level.Positions.Single()));
    }
}
