/*
 * Drives the testers' panels through the real screens. One test creates an award with a form,
 * claims two medals by number and then looks for the results on the awards screen; the other
 * checks that the menu button cannot be tapped when the panels are off. Both begin with Start,
 * which launches the app, answers the consent question and waits for the menu. The steps of the
 * long test build on each other, as each screen is reached by going back from the one before.
 */
using KivoChess.Awards;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Opens the testers' panels on the menu, which players do not have.</summary>
public sealed class TestersScreenTests
{
    private const string Safe = "Testers/Frame/Sheet/Safe/";
    private const string NewAward = Safe + "NewAward/";
    private const string Form = NewAward + "Form/";
    private const string Medals = Safe + "Groups/Tournaments/";

    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "de", false)]
    public void Awards_that_a_tester_creates_are_shown_on_the_screen_for_awards(
        string device,
        string language,
        bool dark
    )
    {
        using var service = new GameService();
        using var run = Start(service, hasPanels: true, device, language, dark);
        run.Tap("MainMenu/Safe/Testers");
        run.Tap(Safe + "Groups/Awards/Event/Room/Create");

        run.Tap(Form + "Event/Room/Choice");
        run.Press(Key.Down);
        run.Press(Key.Enter);
        run.Tap(Form + "Frame/Room/Choice");
        run.Seconds(0.2);
        run.ComparePicture($"testers-{device}-choice");
        run.Tap("OpenList/Card/View/Rows/Row");
        run.Tap(Form + "Title/Room/Field");
        run.Type("Best <of> all");
        run.Press(Key.Tab);
        // Tab leads from the title through year, month and day. 30 February 2025 does not exist,
        // so the first attempt to create the award must be refused; changing only the day to 14
        // makes the same form valid.
        foreach (var part in (string[])["2025", "2", "30"])
        {
            run.Type(part);
            run.Press(Key.Tab);
        }
        run.Tap(NewAward + "Create");
        Assert.Equal("There is no such day", run.Find<Label>(NewAward + "Answer").Text);
        run.Tap(Form + "Date/Day/Room/Day");
        run.Press(Key.SelectAll);
        run.Type("14");
        run.Tap(NewAward + "Create");
        Assert.StartsWith("Created", run.Find<Label>(NewAward + "Answer").Text);
        run.ComparePicture($"testers-{device}-award");

        run.Back();
        run.Tap(Medals + "Numbers/Room/Field");
        run.Type("2001141 2001132");
        run.Press(Key.Enter);
        run.Until(() => run.Find<Label>(Medals + "Claim/Room/Answer").Text == "Claimed");
        run.ComparePicture($"testers-{device}");
        run.Back();
        // The award from the form and the two medals claimed by number make 3.
        Assert.Equal(3, AwardsManager.Instance!.GetEventsAwards().Length);

        run.Tap("MainMenu/Safe/Awards");
        run.Seconds(1);
        run.Tap(run.Find<Node>("Kinds/Segments").Children[2]);
        run.Seconds(1);
        run.ComparePicture($"testers-{device}-awards");
        // The label must hold the title exactly as typed, including its angle brackets.
        Assert.Contains(run.World.All<Label>(), label => label.Text == "Best <of> all");
    }

    [Fact]
    public void Players_do_not_see_the_button_for_testers()
    {
        using var service = new GameService();
        using var run = Start(service, hasPanels: false);
        Assert.False(run.CanTap("MainMenu/Safe/Testers"));
    }

    private static TestRun Start(
        GameService service,
        bool hasPanels,
        string device = "phone-short",
        string language = "en",
        bool dark = false
    )
    {
        var run = TestRun.Start(
            world =>
            {
                new ChessApp { Features = service.For(world) with { TesterPanels = hasPanels } }.Begin(world);
                MatchPlayer.SkipLesson();
            },
            DeviceProfile.Named(device),
            options: GameService.Online with
            {
                Language = language,
                Dark = dark,
            },
            test: device
        );
        // The consent question comes before the menu, so waiting for the menu without an answer
        // would not succeed.
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1.5);
        return run;
    }
}
