/*
 * Tests that an app can bind its own content to the buttons that start a day, and that this
 * content hears their clicks. The content must be bound before the game starts, and each click is
 * counted in a Till shared by the world.
 */
using KivoChess.Engine;

namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengePlayButtonTests
{
    [Fact]
    public void An_app_can_add_content_to_the_buttons_that_start_a_day()
    {
        using var player = new DailyPlayer(
            fen: DailyPlayer.MatedInOne,
            played: new() { IsTutorialShown = true },
            before: static () =>
            {
                var price = new Box("Price") { Active = false };
                // The object is needed in the menu again after a board was opened, so it has to
                // outlive the change of scene.
                price.KeepAcrossScenes();
                var content = new Asset<DailyChallengePlayButtonAbstractContent>(price.Add<Price>());
                DailyChallengeContext.Bind(
                    new DailyChallengePlayButtonContentSettings { Banner = content, Calendar = content }
                );
            }
        );
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        player.ComeToBoard();
        run.Tap("NavBar/Back");
        run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
        run.Tap("Tabs/Main");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        player.ComeToBoard();
        // One click came from the calendar and one from the banner.
        Assert.Equal(2, run.World.Shared<Till>().Paid);
    }

    private sealed class Till
    {
        public int Paid;
    }

    private sealed class Price : DailyChallengePlayButtonAbstractContent
    {
        public override void OnClick() => World.Shared<Till>().Paid++;
    }
}
