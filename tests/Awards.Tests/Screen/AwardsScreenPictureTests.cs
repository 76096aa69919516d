using KivoChess.Engine;

namespace KivoChess.Awards.Tests;

/// <summary>Pictures of the awards screen.</summary>
public sealed class AwardsScreenPictureTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", false)]
    public void Cups_and_prizes_look_right(string device, string language, bool dark)
    {
        using var player = new PlayerWithService(DeviceProfile.Named(device), language, dark);
        var run = player.Run;
        if (device == "tablet")
            run.Rotate();
        player.ClaimAwards();
        run.Tap("Safe/Awards");
        run.Seconds(1);
        ShowChallenges(run);
        run.ComparePicture($"cups-{device}-{language}");
        ShowEvents(run);
        run.ComparePicture($"prizes-{device}-{language}");
    }

    [Fact]
    public void A_message_says_why_there_are_no_awards()
    {
        using var player = new PlayerWithService();
        PlayerWithService.Awards.ClaimAward(new(202603, AwardType.Challenge, isSyncRequired: false));
        player.StopService();
        player.Run.Tap("Safe/Awards");
        player.Run.Seconds(1);
        player.Run.ComparePicture("no-pictures");
        player.Run.Tap("Toast/Close");
        ShowEvents(player.Run);
        player.Run.ComparePicture("no-prizes");

        World.Current.Files.DeleteSoon(AwardsDataManager.GetPath("Catalog"));
        player.KillAndRestart();
        player.Run.Tap("Safe/Awards");
        player.Run.Seconds(1);
        player.Run.ComparePicture("no-catalogue");
    }

    [Fact]
    public void Awards_can_be_shown_in_a_panel_of_another_screen()
    {
        using var player = new PlayerWithService(DeviceProfile.Tablet);
        var run = player.Run;
        run.Rotate();
        player.ClaimAwards();
        var page = new Box("Page");
        page.Add<Canvas>().ReferenceSize = run.World.Screen.Pixels / run.World.Screen.Scale;
        page.Add<Image>().Color = Color.Parse("#F3F6FA");
        var room = new Box("Room", page) { Anchors = Anchors.Fill, Insets = new(350, 0, 0, 0) };
        var panel = run.World.Assets.Load<AwardsWindowContent>("awards/panel").Copy(room);
        panel.OnInit(new AwardsWindowContentData(PlayerWithService.Awards, () => { }));
        panel.ShowLogic();
        panel.OnSubscribe();
        run.Seconds(1);
        ShowChallenges(run);
        run.ComparePicture("panel-cups");
        ShowEvents(run);
        run.ComparePicture("panel-prizes");
        panel.OnUnsubscribe();
        panel.HideLogic();
        Assert.Equal(0, PlayerWithService.Awards.PictureUsageCount);
    }

    [Fact]
    public void Texts_of_awards_fit_in_every_language()
    {
        string[] languages = ["ar", "de", "es", "fr", "pt", "ru"];
        using var player = new PlayerWithService(online: false);
        var run = player.Run;
        uint[] prizes =
        [
            1_000_521,
            1_000_502,
            1_000_483,
            1_000_464,
            1_000_511,
            1_000_492,
            1_000_473,
            1_000_454,
            2_001_141,
        ];
        PlayerWithService.Awards.ClaimAwards(
            prizes.Select(prize => new ClaimAwardModel(prize, AwardType.Event, isSyncRequired: false)),
            saveAwardsData: true
        );
        run.Tap("Safe/Awards");
        ShowEvents(run);
        ShowAll("try-again");

        player.StartService();
        run.Tap("Events/List/Rows/Retry/Message/Button");
        run.Seconds(1);
        ShowAll("titles");

        void ShowAll(string what)
        {
            foreach (var language in languages)
            {
                run.ChangeSystemSettings(language);
                run.Seconds(1);
                run.ComparePicture($"{what}-{language}");
            }
        }
    }

    private static void ShowChallenges(TestRun run) => ShowTab(run, 1);

    private static void ShowEvents(TestRun run) => ShowTab(run, 2);

    /// <param name="child">Index of the tab's button in the control, which also contains the selection.</param>
    private static void ShowTab(TestRun run, int child)
    {
        run.Tap(run.Find<Node>("Kinds/Segments").Children[child]);
        run.Seconds(1);
    }
}
