/*
 * Plays through the awards screen as a user would and takes a named picture of each state worth
 * looking at. Every test creates its own player, brings the awards and the service into the wanted
 * state, opens the screen or a panel and lets a second pass before a picture. ShowEvents switches
 * to the events in all of them. Only the panel test also asserts a value.
 */
using KivoChess.Engine;

namespace KivoChess.Awards.Tests;

/// <summary>The awards screen as players see it.</summary>
public sealed class AwardsLooks
{
    /// <summary>
    /// Device and language are part of the picture names, so the cases do not overwrite each other.
    /// The Arabic case also covers right-to-left layout and dark colours.
    /// </summary>
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", false)]
    public void Cups_stand_on_shelves_and_prizes_hang_below_their_year(string device, string language, bool dark)
    {
        using var player = new PlayerWithService(DeviceProfile.Named(device), language, dark);
        var run = player.Run;
        if (device == "tablet") run.Rotate();
        player.Win();
        run.Tap("Safe/Awards");
        run.Seconds(1);
        run.Picture($"cups-{device}-{language}");
        ShowEvents(run);
        run.Picture($"prizes-{device}-{language}");
    }

    [Fact]
    public void Where_there_is_nothing_to_see_a_sign_says_why()
    {
        using var player = new PlayerWithService();
        // Claimed before the service stops, so there is an award to show but no service to supply
        // its picture.
        PlayerWithService.Awards.ClaimAward(new(202603, AwardType.Challenge, isSyncRequired: false));
        player.StopService();
        player.Run.Tap("Safe/Awards");
        player.Run.Seconds(1);
        player.Run.Picture("no-pictures");
        // Closes the message so that it does not cover the next picture.
        player.Run.Tap("Toast/Close");
        ShowEvents(player.Run);
        player.Run.Picture("no-prizes");

        // The service is still stopped, so after the restart the catalogue is neither on the
        // device nor available from outside.
        World.Current.Files.DeleteSoon(AwardsDataManager.GetPath("Catalog"));
        player.KillAndRestart();
        player.Run.Tap("Safe/Awards");
        player.Run.Seconds(1);
        player.Run.Picture("no-catalogue");
    }

    [Fact]
    public void Another_screen_of_a_tablet_can_have_them_in_a_panel()
    {
        using var player = new PlayerWithService(DeviceProfile.Tablet);
        var run = player.Run;
        run.Rotate();
        player.Win();
        var page = new Box("Page");
        page.Add<Canvas>().Units = run.World.Screen.Pixels / run.World.Screen.Scale;
        page.Add<Image>().Color = Color.Parse("#F3F6FA");
        var room = new Box("Room", page) { Anchors = Anchors.Fill, Insets = new(350, 0, 0, 0) };
        // No windows manager is involved, so the test calls the steps of the panel's life itself:
        // init, show, subscribe, and at the end unsubscribe and hide.
        var panel = run.World.Assets.Load<AwardsWindowContent>("awards/panel").Copy(room);
        panel.OnInit(new AwardsWindowContentData(PlayerWithService.Awards, () => { }));
        panel.ShowLogic();
        panel.OnSubscribe();
        run.Seconds(1);
        run.Picture("panel-cups");
        ShowEvents(run);
        run.Picture("panel-prizes");
        panel.OnUnsubscribe();
        panel.HideLogic();
        // After hiding, the panel must have given back every picture that it used.
        Assert.Equal(0, PlayerWithService.Awards.PictureUsageCount);
    }

    [Fact]
    public void Texts_have_room_in_every_language_that_is_chosen_while_the_awards_are_open()
    {
        string[] languages = ["ar", "de", "es", "fr", "pt", "ru"];
        // Starts offline, so that the retry message appears first and can be pictured in each
        // language.
        using var player = new PlayerWithService(online: false);
        var run = player.Run;
        uint[] prizes = [1_000_521, 1_000_502, 1_000_483, 1_000_464, 1_000_511, 1_000_492, 1_000_473, 1_000_454, 2_001_141];
        PlayerWithService.Awards.ClaimAwards(prizes.Select(prize => new ClaimAwardModel(prize, AwardType.Event, isSyncRequired: false)), saveAwardsData: true);
        run.Tap("Safe/Awards");
        ShowEvents(run);
        ShowAll("try-again");

        player.StartService();
        // Found by its path and not by its text, so it works although the last language of the
        // first round is still chosen.
        run.Tap("Events/List/Rows/Retry/Message/Button");
        run.Seconds(1);
        ShowAll("titles");

        void ShowAll(string what)
        {
            // The screen stays open throughout, so its texts have to follow each change in place.
            // Two rounds of six languages give twelve pictures.
            foreach (var language in languages)
            {
                run.Choose(language);
                run.Seconds(1);
                run.Picture($"{what}-{language}");
            }
        }
    }

    private static void ShowEvents(TestRun run)
    {
        // Taps the third segment by position, which is independent of the language. The awards
        // must already be visible.
        run.Tap(run.Find<Node>("Kinds/Segments").Children[2]);
        run.Seconds(1);
    }
}
