/*
 * Follows the start of the app from the question about consent to the menu or the first game. The
 * tests check the order in which services are bound, the time limit for their start, features that
 * a settings file switches off, plug-ins that do not answer, and a system without culture data.
 * Most run in a simulated device; the last one starts PlayingProcess, because its environment
 * variable must be set before the runtime starts. Silence and EndlessStart play the parts that
 * never respond.
 */
using System.Diagnostics;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Starts the app up to its menu, with the plug-ins of the desktop version.</summary>
public sealed class KivoChessProjectContextTests
{
    private const string Yes = "Consent/Safe/Page/Answers/Yes";
    private const string No = "Consent/Safe/Page/Answers/No";

    /// <summary>The order matters, because constructors look up services that were created earlier.</summary>
    [Fact]
    public void Services_are_created_in_three_steps_and_in_their_order()
    {
        List<string> bound = [];
        using var run = TestRun.Start(world =>
        {
            // Subscribed before Begin, because bindings made during Begin would otherwise be
            // missing from the list.
            ProjectContext.GetGlobalContext().TypeBound += type => bound.Add(type.Name);
            new ChessApp().Begin(world);
        });
        // Nobody answers the question about consent during these seconds, so the list must stop at
        // the first step.
        run.Seconds(5);
        Assert.Equal(
            [
                "IKivoAppController",
                "SceneFade",
                "KivoUtils",
                "IKivoUtils",
                "KivoZendesk",
                "IKivoAbController",
                "CompositeDisposable",
                "InputLocker",
                "ConfigsHolder",
                "DifficultyProvider",
                "IDataProvider",
                "KivoChessProjectContext",
            ],
            bound
        );

        // Emptied so that the next list starts with what the player's answer sets off.
        bound.Clear();
        run.Tap(Yes);
        run.Until(() => run.Scene == "Bootstrap");
        // Only the names before the first WindowsManager are compared; whatever is bound from
        // there on does not affect this check.
        Assert.Equal(
            [
                "GameStartPlacementResolver",
                "IStorageInfoProvider",
                "ILocalizationController",
                "ILocalizationListener",
                "ServiceList",
                "ENetwork",
                "ResourcesProvider",
                "SettingsStore",
                "UserProfileManager",
                "GameProfileManager",
                "IScreenAutoLockAdapter",
                "IScreenAutoLockStateProvider",
                "IConfigController",
                "ConfigWrapper",
                "WindowsManagersResolver",
                "TutorialDataProvider",
                "KivoChessAdsManager",
                "IDeviceTypeProvider",
                "IExternalUtils",
                "PlayerCheckAnimationCountProvider",
                "OpponentCheckAnimationCountProvider",
                "AvatarsProvider",
                "GameSaveProvider",
                "MatchSaveProvider",
                "AppStateObserver",
                "GameOptionsProvider",
                "IGameModes",
                "GameModeController",
                "ResultWidgetTemplates",
                "MenuScreens",
                "KivoChessRewardedWrapper",
            ],
            bound.TakeWhile(name => name != "WindowsManager")
        );

        // Nothing is tapped in between: the first start goes on to the game by itself.
        run.Until(() => run.Scene == "Game");
        // Cuts the third step out of a list that has been growing since the answer: it begins at
        // RateUsController and ends before the next WindowsManager, or at the end of the list if
        // none follows.
        Assert.Equal(
            [
                "RateUsController",
                "RateUsLogicController",
                "GsInterDataProvider",
                "NewModesLevelsProvider",
                "HintVisualDataProvider",
                "KivoChessAnalytics",
                "ProgressProvider",
                "NewModeRemoteBalanceProvider",
                "GameManager",
                "UndoCountProvider",
                "HintsReminder",
                "StartNewGameCommand",
                "StartNewModeGameCommand",
            ],
            bound.SkipWhile(name => name != "RateUsController").TakeWhile(name => name != "WindowsManager")
        );
    }

    [Fact]
    public void The_time_for_the_start_of_services_counts_from_the_players_answer()
    {
        using var run = TestRun.Start<ChessApp>();
        List<string> late = [];
        run.World.Log.Written += line =>
        {
            if (line.Text.Contains("have not started", StringComparison.Ordinal))
                late.Add(line.Text);
        };
        // Longer than the limit tested below, so a clock that already ran during the question
        // would show up here.
        run.Seconds(20);
        Assert.Empty(late);

        // Bound before the answer, so that it is among the services that the app waits for.
        run.World.First<ProjectContext>()!.Bind(new EndlessStart());
        run.Tap(No);
        run.Seconds(14);
        Assert.Empty(late);
        // Nothing was reported after 14 seconds and one line must be there after 16, so the limit
        // lies between them. The colon right before the name shows that no other service is listed
        // as late.
        run.Seconds(2);
        Assert.EndsWith($": {nameof(EndlessStart)}", Assert.Single(late));
    }

    [Fact]
    public void The_owner_of_the_device_can_switch_off_a_feature()
    {
        // The app switches these three on, and the settings file takes back only live_events. The
        // others must stay on, which shows that a missing entry does not count as false.
        var app = new ChessApp { Features = new(DailyChallenge: true, LiveOps: true, Tournaments: true) };
        using var run = MatchPlayer.Start(app, "settings", """{ "live_events": false }""");
        Assert.True(
            ProjectContext.Service<UserProfileManager>()
                is { IsDc: true, IsLiveOps: false, IsTournaments: true, IsAwards: true }
        );
    }

    [Theory]
    [InlineData("com.kivolane.config.engine.ConfigPlugin")]
    [InlineData("com.kivolane.ads.engine.AdsPlugin")]
    [InlineData("com.kivolane.wrappers.ZendeskUtils")]
    public void The_menu_appears_even_if_the_device_does_not_respond(string silent)
    {
        using var run = TestRun.Start(world =>
        {
            new ChessApp().Begin(world);
            // Registered after Begin, so that it takes the place of a plug-in that Begin
            // registered under the same name.
            world.Native.Register(silent, new Silence());
        });
        MatchPlayer.SkipLesson();
        run.Tap(No);
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
    }

    /// <summary>
    /// Players start the game with this variable if their system lacks the libraries for languages and regions.
    /// </summary>
    [Fact]
    public void The_game_runs_without_the_systems_data_about_cultures()
    {
        using var game = Process.Start(
            new ProcessStartInfo("dotnet", [typeof(PlayingProcess).Assembly.Location])
            {
                RedirectStandardOutput = true,
                Environment = { ["DOTNET_SYSTEM_GLOBALIZATION_INVARIANT"] = "1" },
            }
        )!;
        // The first line is the home folder, the second comes after the first move. ReadLine
        // returns null once the process has ended, so a crash before that move fails the assertion
        // below instead of blocking the test.
        var home = game.StandardOutput.ReadLine();
        var moves = game.StandardOutput.ReadLine();
        game.Kill();
        // The folder can be deleted only when the process no longer writes to it.
        game.WaitForExit();
        Assert.True(moves is not null, "The game did not come as far as its first move");
        Directory.Delete(home!, recursive: true);
    }

    private sealed class Silence : NativePlugin;

    private sealed class EndlessStart : EInitializeBase
    {
        /// <summary>
        /// Does nothing, not even report that it is done, so the service counts as still starting.
        /// </summary>
        protected override void OnInitialize() { }
    }
}
