using System.Runtime.CompilerServices;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Native;

namespace KivoChess.Tournaments.Tests;

/// <summary>Plays the real game with tournaments. The player already has enough matches to take part.</summary>
internal sealed class CupPlayer : IDisposable
{
    /// <summary>Ten seconds after the end of the first tournament, "cup-116".</summary>
    public static readonly DateTime AfterEnd = new(2026, 3, 22, 20, 0, 10);

    private readonly DailyPlayer _player;

    public CupPlayer(
        DeviceProfile? profile = null,
        string now = "2026-03-18 12:00",
        string language = "en",
        bool dark = false,
        bool online = true,
        [CallerMemberName] string test = ""
    ) =>
        _player = new(
            profile,
            now,
            language,
            dark,
            online: online,
            tournaments: true,
            before: CountEarlierGames,
            test: test
        );

    public TestRun Run => _player.Run;
    public static TournamentsController Controller => TournamentsController.Instance!;
    public static TournamentEvent? Tournament => Controller.CurrentTournament;

    public void StopService() => _player.StopService();

    public void StartService() => _player.StartService();

    public void ReplaceService() => _player.ReplaceService();

    /// <summary>Restarts the game. After the restart, the service is available again.</summary>
    public void Restart()
    {
        Run.Restart();
        Run.Until(() => Run.Scene == "Menu");
        Run.Seconds(1.5);
    }

    /// <summary>Wins the level of the daily challenge.</summary>
    public void WinDailyChallenge() => _player.Win();

    /// <summary>
    /// Reports the points of a finished round, and waits until they are sent if the service is available.
    /// </summary>
    public void FinishRound(int score)
    {
        ((TournamentsAppStateSender)Controller.Data.AppStateSender).LevelCompleted(score);
        Run.Seconds(1.5);
    }

    /// <summary>Plays the three trial games and one more, which is the first one that counts.</summary>
    public void JoinLeaderboard()
    {
        for (var i = 0; i < 3; i++)
            FinishRound(150);
        Run.Back();
        Run.Seconds(1);
        FinishRound(200);
    }

    /// <summary>Waits for one of the popups that show the result of a tournament.</summary>
    public void WaitForFinishPopUp() =>
        Run.Until(() =>
            Run.Shown<TournamentsNextTimePopUpVc>()
            || Run.Shown<TournamentsFinishedWithAward>()
            || Run.Shown<TournamentsFinishedWithAwards>()
        );

    /// <summary>
    /// Lets six minutes pass. This is long enough for the retry of a failed request, but too short for the next regular
    /// request.
    /// </summary>
    public void SkipMinutes() => Run.World.Clock.Local = Run.World.Clock.Local.AddMinutes(6);

    /// <summary>Removes the player's data by the buttons in the settings.</summary>
    public void RemoveData()
    {
        ProjectContext.Service<IKivoAppController>().ShowPrivacyPreferences();
        Run.Seconds(1);
        Run.Tap("Records/Safe/Page/List/Pages/Delete");
        Run.Tap("Records/Safe/Page/List/Pages/Sure");
        Run.Seconds(1);
        Run.Tap("Records/Safe/Page/Header/Back");
    }

    private static void CountEarlierGames() =>
        ProjectContext.GetGlobalContext().TypeBound += static type =>
        {
            if (type != typeof(GameManager))
                return;
            for (var i = 0; i < 6; i++)
                ProjectContext.Service<GameProfileManager>().OnGameFailed();
        };

    public void Dispose() => _player.Dispose();
}
