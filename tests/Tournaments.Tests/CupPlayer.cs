using System.Runtime.CompilerServices;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Native;

namespace KivoChess.Tournaments.Tests;

/// <summary>Somebody who knows the game well enough for tournaments, and wins a day's challenge with one move when he needs a game.</summary>
internal sealed class CupPlayer : IDisposable
{
    private readonly DailyPlayer _player;

    public CupPlayer(DeviceProfile? profile = null, string now = "2026-03-18 12:00", string language = "en", bool dark = false, bool online = true, [CallerMemberName] string test = "") =>
        _player = new(profile, now, language, dark, online: online, tournaments: true, before: CountEarlierGames, test: test);

    public TestRun Run => _player.Run;
    public static TournamentsController Controller => TournamentsController.Instance!;
    public static TournamentEvent? Tournament => Controller.CurrentTournament;

    public void StopService() => _player.StopService();
    public void StartService() => _player.StartService();
    public void ReplaceService() => _player.ReplaceService();

    /// <summary>The service is there again then.</summary>
    public void Restart()
    {
        Run.Restart();
        Run.Until(() => Run.Scene == "Menu");
        Run.Seconds(1.5);
    }

    /// <summary>Plays the day's level to its end.</summary>
    public void WinDailyChallenge() => _player.Win();

    /// <summary>A round has ended somewhere, and the service has heard of it if it can be reached.</summary>
    public void FinishRound(int score)
    {
        ((TournamentsAppStateSender)Controller.Data.AppStateSender).LevelCompleted(score);
        Run.Seconds(1.5);
    }

    /// <summary>As the law wants it: asked for among the settings, and confirmed.</summary>
    public void RemoveData()
    {
        ProjectContext.Service<IKivoAppController>().ShowPrivacyPreferences();
        Run.Seconds(1);
        Run.Tap("Records/Safe/Page/List/Pages/Delete");
        Run.Tap("Records/Safe/Page/List/Pages/Sure");
        Run.Seconds(1);
        Run.Tap("Records/Safe/Page/Header/Back");
    }

    private static void CountEarlierGames() => ProjectContext.GetGlobalContext().TypeBound += static type =>
    {
        if (type != typeof(GameManager)) return;
        for (var i = 0; i < 6; i++) ProjectContext.Service<GameProfileManager>().OnGameFailed();
    };

    public void Dispose() => _player.Dispose();
}
