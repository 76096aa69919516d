/*
 * Checks the level that DifficultyProvider returns for a difficulty with an offset, and how far
 * lost challenges can lower it.
 */
namespace KivoChess.Chess.Tests;

public class DifficultyProviderTests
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
        // The offset works only within limits: Easy gives 7 at offset 5 and 6 at -3. With None, 7
        // comes out as 7.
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
        for (var i = 0; i < 5; i++)
        {
            difficulty.DecreaseGameDifficulty();
            levels.Add(difficulty.GetValue());
        }

        // Expert starts at 10, and the fifth loss changes nothing because 6 is the floor.
        Assert.Equal([9, 8, 7, 6, 6], levels);
        Assert.True(difficulty.HaveDifficultyConfigurationForChallenge);
    }
}
