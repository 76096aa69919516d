/*
 * Checks the opponent's level, as set by difficulty and offset and lowered by lost challenges, and
 * the seconds it appears to think.
 */
namespace KivoChess.Chess.Tests;

public class DifficultyTests
{
    [Theory]
    [InlineData(DifficultyType.Easy, 5, 7)]
    [InlineData(DifficultyType.Easy, -3, 6)]
    [InlineData(DifficultyType.Medium, 1, 8)]
    [InlineData(DifficultyType.Hard, -3, 9)]
    [InlineData(DifficultyType.Expert, 0, 10)]
    [InlineData(DifficultyType.None, 7, 7)]
    public void Difficulty_and_offset_determine_the_opponents_level(DifficultyType type, int offset, int level)
    {
        // Easy rises by just one level, from 6 to 7, while the offset goes from -3 to 5.
        var difficulty = new DifficultyProvider();
        difficulty.SetType(type, offset);

        Assert.Equal(level, difficulty.GetValue());
    }

    [Fact]
    public void Each_lost_challenge_lowers_the_level_by_one()
    {
        var difficulty = new DifficultyProvider();
        difficulty.SetType(DifficultyType.Expert, 0);

        var levels = new List<int>();
        // Four losses lead from 10 to 6; the fifth shows that the level stays there.
        for (var i = 0; i < 5; i++)
        {
            difficulty.DecreaseGameDifficulty();
            levels.Add(difficulty.GetValue());
        }

        Assert.Equal([9, 8, 7, 6, 6], levels);
        Assert.True(difficulty.HaveDifficultyConfigurationForChallenge);
    }

    /// <summary>
    /// Both values count: at roll 0.3, material 16 and 17 give 2 and 3 seconds, but at roll 1 the
    /// delay is 6 seconds for 0, 25 and 26 alike.
    /// </summary>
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
