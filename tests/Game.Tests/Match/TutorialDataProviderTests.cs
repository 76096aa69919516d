/*
 * Checks that tutorial data under the old key moves to the new one, and counts as completed from
 * step 7 but not at step 6.
 */
namespace KivoChess.Game.Tests;

public sealed class TutorialDataProviderTests : SavesTest
{
    [Theory]
    [InlineData(6, false)]
    [InlineData(7, true)]
    public void A_saved_tutorial_of_an_earlier_version_is_completed_after_its_last_step(byte step, bool completed)
    {
        Store.SetValue(DataKeys.TutorialData_v1, new TutorialData { TutorialStep = step });
        Assert.Equal(completed, new TutorialDataProvider(Store).TutorialCompleted);
        Assert.Equal([DataKeys.TutorialData], Files);
        // The provider is dropped at once, so the setter itself must store the value.
        new TutorialDataProvider(Store).TutorialCompleted = true;
        Run.Restart();
        Assert.True(new TutorialDataProvider(Store).TutorialCompleted);
    }
}
