/*
 * Checks the delay in seconds for given material and roll: at roll 0.3, going from 16 to 17 adds a
 * second.
 */
namespace KivoChess.Chess.Tests;

public class AIVisualDelayUtilTests
{
    [Theory]
    [InlineData(16, 0.3f, 2)]
    [InlineData(17, 0.3f, 3)]
    [InlineData(40, 0f, 1)]
    [InlineData(0, 1f, 6)]
    [InlineData(25, 1f, 6)]
    [InlineData(26, 1f, 6)]
    public void The_opponent_thinks_longer_the_more_it_has_lost(int material, float roll, float seconds) =>
        Assert.Equal(seconds, AIVisualDelayUtil.GetDelay(material, roll));
}
