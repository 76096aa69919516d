/*
 * Checks that the scripted opening has moves at 1, 3 and 5, while the other numbers up to 7 give
 * A1A1.
 */
using KivoChess.Chess;

namespace KivoChess.Spares.Tests;

public sealed class ScriptedGameOpeningTests
{
    [Fact]
    public void A_scripted_opening_has_moves_only_for_odd_numbers()
    {
        var script = new ChessGameOpening13();

        Assert.Equal(
            ["A1A1", "C8C6", "A1A1", "E1C3", "A1A1", "A3C3", "A1A1", "A1A1"],
            Enumerable.Range(0, 8).Select(number => script.GetMove(number).ToString())
        );
    }
}
