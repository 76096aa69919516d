/*
 * Checks that the settings take effect in the running app: on the game, the saved profile, the
 * messages of the help desk, the privacy texts and the languages. Most tests start with
 * SettingsPlayer.Start, which accepts the consent and waits for the menu, and then share that run
 * between a MatchPlayer for the board and a SettingsPlayer for the windows. Services are looked up
 * through MatchPlayer.Service when they are needed, and after a restart they must be looked up
 * again. Several tests leave the settings open for some seconds to prove that the game does not go
 * on beneath them.
 */
using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

public sealed class SettingsScreenTests
{
    private const string Groups = SettingsPlayer.Groups;

    [Fact]
    public void Settings_changed_during_a_game_apply_at_once_and_are_saved()
    {
        using var run = SettingsPlayer.Start();
        var (player, settings) = (new MatchPlayer(run), new SettingsPlayer(run));
        player.StartFromMenu();
        run.Until(() => player.MayMove);
        Assert.True(run.World.Window.KeepAwake);
        settings.OpenFromGame();
        run.Tap(Groups + "Game/AutoLock/Switch");
        run.Tap(Groups + "Game/Confirm/Switch");
        // KeepAwake was true before the taps and must change while the settings are still open.
        Assert.False(run.World.Window.KeepAwake);
        // Told returns the actions since its last call in the order of the taps, so swapping the
        // two taps above would break this check.
        Assert.Equal("autolock_on, confirm_each_move_off", settings.Told("g_settings_action"));
        run.Tap("Settings/Frame/Sheet/Safe/Done");
        run.Until(() => !run.Shown<SettingsScreenVc>());

        run.Until(() => player.MayMove);
        player.Move(player.Game.AllAvailableMoves()[0]);
        // A count of 2 means that the opponent has answered, so the player's move was made without
        // a confirmation.
        run.Until(() => player.Game.MoveCount == 2);
        Assert.False(MatchPlayer.IsToConfirm);

        // The profile is read from the services of the new run, so the values must come from what
        // was saved.
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        Assert.True(MatchPlayer.Service<UserProfileManager>() is { IsAutolock: true, IsMoveConfirmActive: false });
    }

    [Fact]
    public void An_unconfirmed_move_is_made_when_confirmations_are_switched_off()
    {
        using var run = SettingsPlayer.Start();
        var (player, settings) = (new MatchPlayer(run), new SettingsPlayer(run));
        player.StartFromMenu();
        run.Until(() => player.MayMove);
        player.Move(player.Game.AllAvailableMoves()[0]);
        run.Until(() => MatchPlayer.IsToConfirm);
        settings.OpenFromGame();
        run.Tap(Groups + "Game/Confirm/Switch");
        // Back closes the settings. Only then can the opponent answer and bring the count to 2.
        run.Back();
        run.Until(() => player.Game.MoveCount == 2 && player.MayMove);
    }

    /// <summary>The opponent's turn would lock the open settings, and the player would not see the move.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_opponent_waits_until_the_player_has_closed_the_settings(bool confirms)
    {
        using var run = SettingsPlayer.Start();
        var (player, settings) = (new MatchPlayer(run), new SettingsPlayer(run));
        MatchPlayer.Service<UserProfileManager>().IsMoveConfirmActive = confirms;
        player.StartFromMenu();
        run.Until(() => player.MayMove);
        player.Move(player.Game.AllAvailableMoves()[0]); // the settings are opened while the piece is still moving
        settings.OpenFromGame();
        // In this case the move may still need a confirmation, and switching confirmations off
        // lets it be made while the settings are open.
        if (confirms)
            run.Tap(Groups + "Game/Confirm/Switch");
        settings.OpenAids();
        // Ten seconds give the opponent ample time to move. The count must stay at 1, the player's
        // own move, and the button must still accept a tap.
        run.Seconds(10);
        Assert.True(run.CanTap("BoardSetup/Frame/Sheet/Safe/Done"));
        Assert.Equal(1, player.Game.MoveCount);
        run.Tap("BoardSetup/Frame/Sheet/Safe/Done");
        run.Until(() => player.Game.MoveCount == 2 && player.MayMove);
    }

    [Fact]
    public void The_end_of_a_round_waits_until_the_settings_are_closed()
    {
        using var run = SettingsPlayer.Start();
        var player = new MatchPlayer(run);
        // The rook mates on a8, because the black king on g8 is shut in by its own pawns on f7, g7
        // and h7. One move therefore ends the round.
        player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1");
        player.Move(new(ChessSquare.A1, ChessSquare.A8));
        new SettingsPlayer(run).OpenFromGame();
        run.Seconds(10);
        run.Tap("Settings/Frame/Sheet/Safe/Done");
        // The emoji must be seen after the settings are closed. If it had come and gone during the
        // ten seconds, this wait would not be met.
        run.Until(run.Shown<EmojiAnimator>);
        run.Until(() => player.IsOver);
    }

    [Fact]
    public void A_promotion_waits_until_the_settings_are_closed()
    {
        using var run = SettingsPlayer.Start();
        var player = new MatchPlayer(run);
        // The white pawn on a7 can step to the empty square a8 and must then be promoted. The
        // black king on h7 is too far away to take the new piece, so the rook is still there after
        // the reply.
        player.StartFrom("8/P6k/8/8/8/8/8/K7 w - - 0 1");
        player.Touch(ChessSquare.A7);
        player.Touch(ChessSquare.A8);
        new SettingsPlayer(run).OpenFromGame();
        run.Seconds(3);
        Assert.False(player.IsAsked);
        run.Tap("Settings/Frame/Sheet/Safe/Done");
        run.Until(() => player.IsAsked);
        run.Tap("Rook");
        player.Confirm();
        run.Until(() => player.Game.MoveCount == 2);
        Assert.Equal(ChessPieceType.Rook, player.Game.Board[ChessSquare.A8]?.Type);
    }

    [Fact]
    public void The_switches_show_the_default_settings_after_the_player_has_deleted_his_data()
    {
        using var run = SettingsPlayer.Start();
        new SettingsPlayer(run).OpenFromMenu();
        KivoToggle[] switches =
        [
            run.Find<KivoToggle>(Groups + "Game/AutoLock/Switch"),
            run.Find<KivoToggle>(Groups + "Game/Confirm/Switch"),
        ];
        // ToArray stores the states now. Without it the query would read the switches again at
        // each comparison and would compare the changed states with themselves.
        var before = switches.Select(one => one.State).ToArray();
        foreach (var one in switches)
            run.Tap(one);
        Assert.NotEqual(before, switches.Select(one => one.State));
        MatchPlayer.Service<UserProfileManager>().ClearAllUserData();
        // The switches must follow the deleted data while the settings stay open.
        Assert.Equal(before, switches.Select(one => one.State));
    }

    [Fact]
    public void The_button_for_messages_appears_after_the_first_response_of_the_help_desk()
    {
        using var run = SettingsPlayer.Start();
        var settings = new SettingsPlayer(run);
        // The unread count is in the file before the settings are opened, yet the button must stay
        // hidden until the help has been opened once.
        File.WriteAllText(
            Path.Combine(run.World.Files.Data, "device", "settings.json"),
            """{ "unread_messages": 2 }"""
        );
        settings.OpenFromMenu();
        var messages = run.Find<Box>(Groups + "Help/Messages");
        Assert.False(messages.ActiveInTree);
        run.Tap(Groups + "Help/Help");
        run.Seconds(1.5);
        run.Back();
        run.Seconds(1);
        run.Tap("Settings/Frame/Sheet/Safe/Done");
        run.Seconds(0.6);

        settings.OpenFromMenu();
        Assert.True(messages.ActiveInTree);
        run.Seconds(1.1);
        Assert.Equal("2", run.Find<Label>(Groups + "Help/Messages/Unread/Count").Text);
        Assert.True(run.Find<Label>(Groups + "Help/Messages/Unread/Count").Enabled);
        run.ComparePicture("settings-messages");
        // The count must survive a new run and appear in the menu before the help is opened again.
        // SettingsPlayer finds its boxes through the run at each call, so it can still be used,
        // but the box in messages belongs to the old world and is found again.
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Until(() => run.Find<Label>("MainMenu/Safe/Settings/Face/Unread/Count") is { Enabled: true, Text: "2" });
        run.ComparePicture("menu-messages");
        settings.OpenFromMenu();
        Assert.True(run.Find<Box>(Groups + "Help/Messages").ActiveInTree);
    }

    /// <summary>The switches still show the current settings, and the other buttons work.</summary>
    [Fact]
    public void The_settings_work_without_a_help_desk()
    {
        using var run = TestRun.Start(world =>
        {
            // Contains a help desk that never starts, and is searched before the game's own services.
            var closed = new ContextBase();
            // Creates the object without running a constructor, so its fields keep their default
            // values.
            closed.Bind((KivoZendesk)RuntimeHelpers.GetUninitializedObject(typeof(KivoZendesk)));
            ((GlobalContext)ProjectContext.GetGlobalContext()).RegisterContext(closed);
            new ChessApp().Begin(world);
        });
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        // Proves that the lookup finds the help desk registered above. Otherwise the rest of the
        // test would not cover this case.
        Assert.False(MatchPlayer.Service<KivoZendesk>().IsInitialized);
        var settings = new SettingsPlayer(run);
        MatchPlayer.Service<UserProfileManager>().IsAutolock = true;
        settings.OpenFromMenu();
        Assert.True(run.Find<KivoToggle>(Groups + "Game/AutoLock/Switch").State);
        // The tap on Help must neither fail nor block the settings, because the tap on About has
        // to work right after it.
        run.Tap(Groups + "Help/Help");
        run.Tap(Groups + "Help/About");
        run.Seconds(0.6);
        Assert.True(run.Shown<AboutWindowView>());
    }

    [Fact]
    public void A_button_for_privacy_changes_its_text_with_the_players_region()
    {
        using var run = SettingsPlayer.Start();
        new SettingsPlayer(run).OpenFromMenu();
        var caption = run.Find<Label>(Groups + "Privacy/Preferences/Text");
        Assert.Equal("My data", caption.Text);
        // Changes the region while the settings are open. The same label is read again after the
        // help was opened and closed, and must have gone from "My data" to "Do not sell my data".
        File.WriteAllText(Path.Combine(run.World.Files.Data, "device", "settings.json"), """{ "region": "US_CA" }""");
        run.Seconds(1.2);
        run.Tap(Groups + "Help/Help");
        run.Seconds(0.5);
        run.Back();
        run.Seconds(0.5);
        Assert.Equal("Do not sell my data", caption.Text);
    }

    [Theory]
    [InlineData("phone-short")]
    [InlineData("tablet")]
    public void Double_taps_open_and_close_each_window_only_once(string device)
    {
        using var run = SettingsPlayer.Start(device);
        var (player, settings) = (new MatchPlayer(run), new SettingsPlayer(run));
        player.StartFromMenu();
        run.Until(() => player.MayMove);
        // Each pass opens a page, goes back to the settings, opens the page again and leaves with
        // Done, which must close both. The board options come twice, so that they are also opened
        // after another page was used.
        foreach (var way in new[] { "Game/Board", "Help/About", "Game/Board" })
        {
            run.TapTwice("NavBar/Settings");
            run.Seconds(0.6);
            Assert.True(run.Shown<SettingsScreenVc>());
            run.TapTwice(Groups + way);
            run.Seconds(0.6);
            Assert.True(run.Shown<SetUpTheBoardScreenVc>() || run.Shown<AboutWindowView>());
            run.TapTwice(way == "Game/Board" ? "BoardSetup/Frame/Sheet/Safe/Back" : "Content/Back");
            run.Seconds(0.6);
            Assert.True(run.Shown<SettingsScreenVc>());
            run.TapTwice(Groups + way);
            run.Seconds(0.6);
            run.TapTwice(way == "Game/Board" ? "BoardSetup/Frame/Sheet/Safe/Done" : "Content/Done");
            run.Seconds(0.6);
            Assert.False(
                run.Shown<SettingsScreenVc>() || run.Shown<SetUpTheBoardScreenVc>() || run.Shown<AboutWindowView>()
            );
        }
        // Opened from the game, the board options have no settings below them, so their Back
        // button must be inactive.
        run.TapTwice("NavBar/SetUp");
        run.Seconds(0.6);
        Assert.False(run.Find<Box>("BoardSetup/Frame/Sheet/Safe/Back").Active);
        // The second Back must not leave the game as well. The move afterwards shows that the
        // board accepts input again.
        run.BackTwice();
        run.Seconds(0.6);
        Assert.Equal("Game", run.Scene);
        player.Move();
        run.Until(() => player.Game.MoveCount == 2);
    }

    [Fact]
    public void A_page_above_another_darkens_it_as_the_theme_defines()
    {
        using var run = SettingsPlayer.Start();
        var settings = new SettingsPlayer(run);
        settings.OpenFromMenu();
        settings.OpenAids();
        Assert.True(ThemeManager.GetColorStatic("modal_blackout_full", out var color));
        // Only the opacity is compared, with a tolerance of 0.01.
        Assert.Equal(color.A, run.Find<Image>("Settings/Blackout").Color.A, 0.01f);
    }

    [Fact]
    public void Testers_can_switch_through_all_languages()
    {
        using var run = SettingsPlayer.Start();
        TestRun.SkipWithoutArabicFont();
        var debug = new Box("Debug").Add<SettingsDebug>();
        debug.Init();
        var localization = MatchPlayer.Service<ILocalizationController>();
        List<string> seen = [];
        // Stops when English comes round again, or after 20 steps if it never does. With the
        // languages en, de and ar in that order, seen becomes de, ar, en.
        do
        {
            debug.NextLanguage();
            seen.Add(localization.GetActual());
        } while (seen[^1] != "en" && seen.Count < 20);
        // Sorted, because only the set of languages matters here. A language that is skipped or
        // comes twice makes the lists differ.
        Assert.Equal(localization.GetLanguagesListUnique().Order(), seen.Order());
        debug.PrevLanguage();
        // The loop ended on the last entry, so one step back must give the entry before it: ar in
        // the example above.
        Assert.Equal(seen[^2], localization.GetActual());
    }
}
