/*
 * Checks which difficulties are unlocked by wins, by the mode of the new levels and by data from
 * the first version. Progress lives in the store, so a new ProgressProvider continues where the
 * last one stopped. A TutorialDataProvider is bound before the first ProgressProvider is created,
 * since it is not passed as an argument.
 */
using KivoChess.Chess;

namespace KivoChess.Game.Tests;

public sealed class ProgressProviderTests : SavesTest
{
    [Fact]
    public void Won_matches_unlock_one_difficulty_after_another()
    {
        ProgressProvider Progress(NewModesType type = NewModesType.Off) => new(Store, new(type));
        Bound.Bind(new TutorialDataProvider(Store));

        var progress = Progress();
        Assert.True(progress.IsDifficultyUnlocked(DifficultyType.Easy));
        Assert.False(progress.IsDifficultyUnlocked(DifficultyType.Medium));
        // AddWinScore returns the difficulty that this win unlocked, or None. The -3 is ignored:
        // if it were added, the next win would give -2 and unlock nothing.
        Assert.Equal(DifficultyType.None, progress.AddWinScore(DifficultyType.Easy, -3));
        Assert.Equal(DifficultyType.Medium, progress.AddWinScore(DifficultyType.Easy, 1));
        Assert.Equal(DifficultyType.None, progress.AddWinScore(DifficultyType.Easy, 1));
        Assert.Equal(DifficultyType.Hard, Progress().AddWinScore(DifficultyType.Medium, 1));
        Assert.Equal(DifficultyType.Expert, Progress().AddWinScore(DifficultyType.Hard, 1));
        Assert.Equal(DifficultyType.None, Progress().AddWinScore(DifficultyType.Expert, 1));
        // The index is the difficulty, with None at 0. Easy has 2 from its two single wins.
        Assert.Equal([0, 2, 1, 1, 1], Store.GetValue<ProgressSave?>(DataKeys.ProgressSave, null)!.WinsPerDifficulty);

        Store.Delete<ProgressSave>(DataKeys.ProgressSave);
        Assert.Equal(DifficultyType.Easy, Progress(NewModesType.NoHints).HighestDifficultyUnlocked);
        // Creating the provider is enough to unlock everything, and the result is stored: the next
        // one sees Expert although its mode is Off.
        Progress(NewModesType.Challenges);
        Assert.Equal(DifficultyType.Expert, Progress().HighestDifficultyUnlocked);
    }

    [Fact]
    public void Players_of_the_first_version_have_all_difficulties()
    {
        Store.SetValue(DataKeys.TutorialData_v1, new TutorialData { TutorialStep = 7 });
        Bound.Bind(new TutorialDataProvider(Store));
        Assert.Equal(
            DifficultyType.Expert,
            new ProgressProvider(Store, new(NewModesType.Off)).HighestDifficultyUnlocked
        );
        // The tutorial data has moved to its new key, and the progress was stored without any win.
        Assert.Equal(["progress_save", "tutorial_data_v1_1"], Files);
    }
}
