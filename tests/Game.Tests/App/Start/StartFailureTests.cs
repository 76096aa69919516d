/*
 * Breaks the start in two ways and checks what ChessApp reports: an exception while services are
 * bound must lead to a page that offers a fresh start, and a scene that stays empty must be
 * noticed through HasShownNothing.
 */
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class StartFailureTests
{
    [Fact]
    public void A_failed_start_offers_to_start_without_saved_data()
    {
        var app = new ChessApp();
        using var run = TestRun.Start(
            world =>
            {
                app.Begin(world);
                Core.ProjectContext.GetGlobalContext().TypeBound += static type =>
                {
                    // SettingsStore is bound only after the answer about consent, so that page
                    // still works and the failure comes after the tap.
                    if (type == typeof(Core.SettingsStore))
                        throw new InvalidDataException("in the way");
                };
            },
            DeviceProfile.PhoneShort
        );
        run.ExpectError("in the way");
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.World.Root.Find("Kept/Trouble") is not null);
        run.ComparePicture("trouble");
        Assert.False(app.ShouldRestartWithoutDamagedFiles);
        run.Tap("Trouble/Safe/Page/Answers/Fresh");
        Assert.True(app.ShouldRestartWithoutDamagedFiles);
    }

    [Theory]
    [InlineData("Gdpr")]
    [InlineData("Bootstrap")] // the scene after the question about consent
    public void A_start_that_shows_no_window_is_recognised(string empty)
    {
        var app = new ChessApp();
        using var run = TestRun.Start(world =>
        {
            // Keeps the earlier delegate, because the new one calls it for all other scenes;
            // calling world.Scenes.Build there would call itself.
            var build = world.Scenes.Build;
            world.Scenes.Build = (name, root) =>
            {
                if (name != empty)
                    build(name, root); // as if the scene's template could not be read
            };
            app.Begin(world);
        });
        if (empty != "Gdpr")
        {
            // A consent page that waits for 20 seconds is a window too, and must not be taken for
            // an empty start.
            run.Seconds(20);
            Assert.False(app.HasShownNothing);
            run.Tap("Consent/Safe/Page/Answers/No");
        }
        run.Until(() => app.HasShownNothing);
    }
}
