/*
 * Runs the built-in service beside the game and checks when it answers and whether its address
 * survives a restart. The service is opened in the callback that sets up the world, and the tests
 * hold it in a captured variable to dispose of it themselves.
 */
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class BuiltInServiceTests
{
    [Fact]
    public void The_built_in_service_responds_only_after_the_menu_has_appeared()
    {
        BuiltInService? service = null;
        using var run = TestRun.Start(
            world =>
            {
                // The service has to be open before the app begins, because its address goes into
                // the app's features.
                service = BuiltInService.Open(world)!;
                new ChessApp { Features = GameFeatures.All(service.Address) }.Begin(world);
            },
            options: GameService.Online
        );
        using (service)
        {
            run.MaxWait = TimeSpan.Zero; // does not wait for the response, which comes only after the menu has appeared
            using var client = new HttpClient();
            var answer = client.GetStringAsync(new Uri(service!.Address, "content/api/v2/coord"));
            MatchPlayer.SkipLesson();
            run.Tap("Consent/Safe/Page/Answers/No");
            // The request was sent before the consent page was answered, and it must still be
            // pending here.
            Assert.False(answer.IsCompleted);
            run.Until(() => run.Scene == "Menu");
            run.Frames(2);
            Assert.Contains("cdn", ServicePacksTests.Wait(answer));
        }
    }

    // The game caches addresses from the service's responses, so the service must keep its port.
    [Fact]
    public void The_built_in_service_keeps_its_port_after_a_restart()
    {
        BuiltInService? service = null;
        using var run = TestRun.Start(world => service = BuiltInService.Open(world));
        // The address is read before the restart, because the restart disposes of this service.
        var before = service!.Address;
        run.Restart(service.Dispose);
        using (service)
            Assert.Equal(before, service.Address);
    }
}
