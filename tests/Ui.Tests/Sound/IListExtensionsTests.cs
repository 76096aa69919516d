/*
 * Checks that Shuffle returns the same items with none in its old place, for lengths from 0 to 7
 * and 50 tries each.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Sound;

public sealed class IListExtensionsTests
{
    [Fact]
    public void Shuffling_moves_every_item()
    {
        using var run = TestRun.Start(static _ => { });
        for (var length = 0; length < 8; length++)
        {
            for (var i = 0; i < 50; i++)
            {
                int[] numbers = [.. Enumerable.Range(0, length)];
                numbers.Shuffle();
                Assert.Equal(Enumerable.Range(0, length), numbers.Order());
                // A single item has nowhere to go, so the rule starts at two, where [0, 1] must
                // become [1, 0].
                if (length > 1)
                    Assert.All(numbers, (number, place) => Assert.NotEqual(place, number));
            }
        }
    }
}
