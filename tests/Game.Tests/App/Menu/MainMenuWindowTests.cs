/*
 * Drives the menu and the windows behind it by taps, and checks which window is on top and whether
 * input is free. InMenu starts a run that stands in the menu, and Leave brings it back there from
 * a game. TapTwice and AssertWindow form the usual pair: an impatient action, then a check after
 * the animations have ended. Other tests read the services directly to see which difficulty, match
 * or round is in use. The tests depend on saved state, because a saved match puts a confirmation
 * before the choice of difficulties.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>
/// Goes from the menu into games and back. Most taps are double taps, like those of a player in a hurry.
/// </summary>
public sealed class MainMenuWindowTests
{
    [Theory]
    [InlineData("phone-short", "en")]
    [InlineData("phone", "ar")]
    [InlineData("tablet", "en")]
    public void Of_two_quick_taps_only_the_first_counts(string device, string language)
    {
        using var run = InMenu(DeviceProfile.Named(device), new() { Language = language });
        TapTwice(run, "Sheet/NewGame");
        AssertWindow<DifficultySelectWindowView>(run);
        TapTwice(run, "Panel/Cancel");
        AssertWindow<MainMenuWindowView>(run);
        TapTwice(run, "Sheet/NewGame");
        TapTwice(run, "Levels/Easy");
        AssertWindow<GameOptionsView>(run);
        TapTwice(run, "Safe/Close");
        AssertWindow<DifficultySelectWindowView>(run);
        run.Back();
        AssertWindow<MainMenuWindowView>(run);
        TapTwice(run, "Safe/Settings");
        AssertWindow<SettingsScreenVc>(run);
        run.Back();
        AssertWindow<MainMenuWindowView>(run);
        TapTwice(run, "Sheet/NewGame");
        TapTwice(run, "Levels/Easy");
        TapTwice(run, "Sheet/Play");
        // Leaving keeps the match, so from here on the same button leads to the confirmation
        // instead of the difficulties.
        Leave(run);

        TapTwice(run, "Sheet/NewGame");
        AssertWindow<ConfirmationPopup>(run);
        TapTwice(run, "ConfirmNewGame/Frame/Card/Refuse");
        AssertWindow<MainMenuWindowView>(run);
        TapTwice(run, "Sheet/Continue");
        Leave(run);
        TapTwice(run, "Sheet/NewGame");
        TapTwice(run, "ConfirmNewGame/Frame/Card/Confirm");
        AssertWindow<DifficultySelectWindowView>(run);
        TapTwice(run, "Levels/Easy");
        Assert.NotNull(Service<MatchSaveProvider>().LoadMatch()); // the save is deleted only when the new match starts
        TapTwice(run, "Sheet/Play");
        Leave(run);
    }

    [Fact]
    public void A_click_on_the_menu_takes_effect_while_an_earlier_picture_still_fades_out()
    {
        using var run = InMenu(DeviceProfile.Tablet);
        run.Until(() => run.CanTap("Sheet/NewGame"));
        // Makes the old picture of the menu fade out. The next line needs both facts at once: the
        // picture is still visible, and the button below it already takes taps.
        run.World.First<MainMenuWindowView>()!.DissolveCurrentPicture(); // as when a banner appears
        Assert.True(run.Find<Afterimage>("MainMenu/Before").IsShown && run.CanTap("Sheet/NewGame"));

        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        run.Tap("NavBar/Back");
        // Stops while the menu is loaded but the cover of the scene change has not gone yet. The
        // next line confirms that the button does not count as tappable at this moment.
        run.Until(() => run.Scene == "Menu" && run.Find<Image>("SceneFade/Cover").Color.A < 0.5f);
        Assert.False(run.CanTap("Sheet/Continue"));
        // Taps a position instead of a named control, since the tap has to happen while CanTap
        // still says no. It must take effect all the same.
        run.Tap(run.Find<Box>("Sheet/Continue").WorldPosition);
        run.Until(() => run.Scene == "Game");
    }

    /// <summary>
    /// A fixed seed for each device gives the same series of random numbers again, so that a
    /// failure can be repeated.
    /// </summary>
    [Theory]
    [InlineData("phone-short", 1)]
    [InlineData("tablet", 2)]
    public void Random_taps_in_the_menu_never_block_it(string device, int seed)
    {
        // Names that stand here more than once are drawn more often. "Sheet/NewGame" has 3 of the
        // 16 places, which makes the way into the deeper windows more likely.
        string[] places =
        [
            "Sheet/NewGame",
            "Sheet/NewGame",
            "Sheet/NewGame",
            "Sheet/Continue",
            "Safe/Settings",
            "Levels/Easy",
            "Levels/Easy",
            "Levels/Hard",
            "Panel/Cancel",
            "Difficulty/Outside",
            "Sheet/Play",
            "Safe/Close",
            "ConfirmNewGame/Frame/Card/Confirm",
            "ConfirmNewGame/Frame/Card/Refuse",
            "NavBar/Back",
            "Safe/Done",
        ];
        var random = new Random(seed);
        List<string> done = [];
        HashSet<string> seen = [];
        using var run = InMenu(DeviceProfile.Named(device));
        for (var i = 0; i < 1500; i++)
        {
            // Going back and turning each have a chance of 1 in 20. The language needs a 2 in a
            // step divisible by 5, so about 1 in 100. A 2 in other steps falls through to the
            // places.
            var what = random.Next(20) switch
            {
                0 => "back",
                1 => "turn",
                2 when i % 5 == 0 => "language",
                _ => places[random.Next(places.Length)],
            };
            done.Add(what);
            if (what == "back")
                run.Back();
            else if (what == "turn")
            {
                // On a phone this step is recorded but does nothing.
                if (device == "tablet")
                    run.Rotate();
            }
            else if (what == "language")
                run.ChangeSystemSettings(language: random.Next(2) == 0 ? "ar" : "en");
            else if (
                run
                    .World.All<Button>()
                    .FirstOrDefault(button => button.On && $"{button.Node}".EndsWith(what, StringComparison.Ordinal)) is
                { } found
            )
                run.Tap(new Vector3(Vector2.Transform(found.Box.Rect.Center, found.Box.ToWorld), 0));
            // Waits 0 to 24 frames, so that many taps fall into the middle of an animation.
            run.Frames(random.Next(25));
            // Only about one step in four goes on to the check. The others follow each other
            // without a rest, which is what could block the menu.
            if (random.Next(4) > 0)
                continue;
            // Gives running animations time to end, because input may be locked during them
            // without anything being wrong.
            run.Seconds(2);
            var top = Service<WindowsManager>().GetTop()!;
            seen.Add(top.ScreenId);
            Assert.True(
                top is { IsShown: true, IsSubscribed: true } && !Service<InputLocker>().IsLocked,
                $"{top} stands still after {string.Join(", ", done.TakeLast(12))}"
            );
        }
        // Guards the test itself: the walk has to have visited at least these screens, or it would
        // prove little. Further screens are allowed.
        Assert.Superset(
            new HashSet<string>
            {
                "main_screen",
                "select_difficulty",
                "game_options",
                "are_you_sure_popup",
                "settings",
                "game_screen",
            },
            seen
        );
    }

    [Fact]
    public void A_locked_difficulty_ignores_taps_until_a_win_unlocks_it()
    {
        using var run = InMenu();
        run.Tap("Sheet/NewGame");
        // None of these taps may open the next window, so the choice of difficulties must still be
        // on top after all three.
        foreach (var level in (string[])["Medium", "Hard", "Expert"])
            run.Tap($"Levels/{level}");
        AssertWindow<DifficultySelectWindowView>(run);
        Assert.Equal("Win a match on Easy", run.Find<Label>("Levels/Medium/Face/Texts/Requirement").Text);
        run.Tap("Panel/Cancel");

        // Records a win on Easy without playing a match. The result names the difficulty that this
        // win has unlocked.
        Assert.Equal(DifficultyType.Medium, Service<ProgressProvider>().AddWinScore(DifficultyType.Easy, 1));
        MatchPlayer.StartNewGame(run, "Medium");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        Assert.Equal(DifficultyType.Medium, Service<GameManager>().Match!.DifficultyType);
        Leave(run);
        Assert.Equal("Medium", run.Find<Label>("Sheet/Continue/Face/Level").Text);
    }

    [Fact]
    public void A_difficulty_can_be_chosen_in_every_orientation_of_a_tablet()
    {
        using var run = InMenu(DeviceProfile.Tablet);
        run.Tap("Sheet/NewGame");
        // Each pass opens the options and closes them again, which must lead back to the
        // difficulties. The rotation follows each pass, so both orientations are tried.
        for (var turns = 0; turns < 2; turns++, run.Rotate())
        {
            run.Tap("Levels/Easy");
            run.Tap("Safe/Close");
        }
        run.Tap("Panel/Cancel");
        AssertWindow<MainMenuWindowView>(run);
    }

    /// <summary>Saved rounds have no difficulty of their own, because it belongs to the match.</summary>
    [Fact]
    public void A_round_without_its_match_continues_with_the_lowest_difficulty()
    {
        using var run = InMenu();
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        // The round needs a move, because the last check recognises the continued round by its
        // moves.
        new MatchPlayer(run).Move();
        run.Seconds(3);
        Leave(run);
        // Deletes the match but leaves its round. The restart then makes the game build its menu
        // from what is still saved.
        Service<MatchSaveProvider>().DeleteMatch();
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        Assert.Equal("Easy", run.Find<Label>("Sheet/Continue/Face/Level").Text);
        run.Tap("Sheet/Continue");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        Assert.Equal(DifficultyType.Easy, Service<GameManager>().Match!.DifficultyType);
        Assert.Equal(6, Service<DifficultyProvider>().GetValue());
        // An empty list would mean that a new round had begun instead of the saved one.
        Assert.NotEmpty(Service<GameManager>().Game!.Moves);
    }

    [Fact]
    public void A_new_difficulty_can_be_played_right_after_the_win()
    {
        using var run = InMenu();
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        // Unlocks the difficulty directly, since the popup is opened by hand below and no win
        // takes place.
        Service<ProgressProvider>().HighestDifficultyUnlocked = DifficultyType.Hard;
        Celebrate();
        TapTwice(run, "DifficultyUnlocked/Frame/Card/Refuse");
        AssertWindow<GameScreenVc>(run);
        Celebrate();
        TapTwice(run, "DifficultyUnlocked/Frame/Card/Confirm");
        // Confirming goes straight to the options, because the popup has already settled the
        // difficulty.
        AssertWindow<GameOptionsView>(run);
        run.Tap("Sheet/Play");
        // The scene is Game before and after this step, so only the match's difficulty shows that
        // the new match has replaced the old one.
        run.Until(() => Service<GameManager>().Match!.DifficultyType == DifficultyType.Hard);

        void Celebrate()
        {
            Service<WindowsManager>()
                .Open<DifficultyUnlockedWindowController, DifficultyUnlockedSettings>(
                    new() { UnlockedDifficulty = DifficultyType.Hard },
                    isPopup: true
                );
            run.Seconds(0.5);
            Assert.Equal("You have unlocked Hard.", run.Find<Label>("DifficultyUnlocked/Frame/Card/Body").Text);
        }
    }

    /// <summary>
    /// Without a save the new game button reads "Level 1". After a level has been started and left,
    /// that text moves to the continue button and the other one reads "Restart".
    /// </summary>
    [Theory]
    [InlineData("Level 1", null)]
    [InlineData("Restart", "Level 1")]
    public void The_menu_shows_the_number_of_the_next_level(string newGame, string? saved)
    {
        using var run = MatchPlayer.Start(NewModesType.Levels);
        if (saved is not null)
        {
            run.Tap("Sheet/NewGame");
            Leave(run);
            Assert.Equal(saved, run.Find<Label>("Sheet/Continue/Face/Level").Text);
        }
        // The two states use different labels of the button, so the path has to change along with
        // the expected text.
        Assert.Equal(
            newGame,
            run.Find<Label>(saved is null ? "NewGame/Face/Accent/Text" : "NewGame/Face/White/Text").Text
        );
        run.Tap("Sheet/NewGame");
        if (saved is not null)
            run.Tap("ConfirmNewGame/Frame/Card/Confirm");
        run.Until(() => run.Scene == "Game");
    }

    /// <summary>
    /// Takes the name of the calling test from the compiler and passes it on. Otherwise the run
    /// could not learn from this helper which test it belongs to.
    /// </summary>
    private static TestRun InMenu(
        DeviceProfile? device = null,
        WorldOptions? options = null,
        [System.Runtime.CompilerServices.CallerMemberName] string test = ""
    )
    {
        var run = MatchPlayer.Start(device, options, test: test);
        run.Until(() => run.Scene == "Menu");
        return run;
    }

    private static T Service<T>()
        where T : class => ProjectContext.Service<T>();

    /// <summary>
    /// Taps twice at the same position. The second tap may hit another control that has appeared there.
    /// </summary>
    private static void TapTwice(TestRun run, string path)
    {
        run.Press(path);
        // The position is read between press and release, because the release may close the window
        // and take the control away with it.
        var box = run.Find<Box>(path);
        var place = new Vector3(Vector2.Transform(box.Rect.Center, box.ToWorld), 0);
        run.Release();
        run.Tap(place);
    }

    /// <summary>Waits until all animations have ended, and checks that this window is on top and takes input.</summary>
    private static void AssertWindow<T>(TestRun run)
        where T : class
    {
        run.Seconds(1);
        Assert.True(run.Shown<T>(), $"No {typeof(T).Name}");
        // The top entry can be the view itself or a controller that names its view's type. If it
        // is neither, or nothing is open, the cast or the access fails and so does the test.
        Assert.Equal(
            typeof(T),
            Service<WindowsManager>().GetTop() is var top && top is T ? typeof(T) : ((IWindowController)top!).ViewType
        );
        Assert.False(Service<InputLocker>().IsLocked);
    }

    /// <summary>
    /// Expects that a game has just been started or continued. It waits for the game first, so
    /// callers can use it directly after the tap.
    /// </summary>
    private static void Leave(TestRun run)
    {
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        run.Tap("NavBar/Back");
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
    }
}
