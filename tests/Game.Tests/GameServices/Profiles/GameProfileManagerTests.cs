/*
 * Checks that the profile's counters are taken over from a first-version save and kept across a
 * restart, by creating new managers on the same store.
 */
namespace KivoChess.Game.Tests;

public sealed class GameProfileManagerTests : SavesTest
{
    [Fact]
    public void Counters_continue_after_a_restart_and_after_an_update_from_the_first_version()
    {
        var profile = new GameProfileManager(Store);
        Assert.Equal((1, 0), (profile.Level, profile.TotalFinishedRounds));
        profile.UndoCount = 0;
        Assert.Empty(Files);

        Store.SetValue(
            DataKeys.GameProfileSave_v1,
            new GameProfileData
            {
                TotalFinishedLevels = 7,
                TotalSuccessLevels = 3,
                UndoCount = 2,
            }
        );
        profile = new(Store);
        // The level is one more than the rounds won: 3 wins give level 4, as none gave level 1.
        Assert.Equal(
            (7, 3, 2, 4),
            (profile.TotalFinishedRounds, profile.TotalSuccessRounds, profile.UndoCount, profile.Level)
        );
        Assert.Equal([DataKeys.GameProfileSave_v1, DataKeys.GameProfileSave], Files);

        profile.OnGameSuccess();
        profile.OnGameFailed();
        profile.TotalFinishedLevels++;
        Run.Restart();
        profile = new(Store);
        // A win and a defeat raise the finished rounds from 7 to 9, and the win alone raises the
        // successes to 4. Finished levels go from 7 to 8 through the explicit increment.
        Assert.Equal((9, 4, 8), (profile.TotalFinishedRounds, profile.TotalSuccessRounds, profile.TotalFinishedLevels));
    }
}
