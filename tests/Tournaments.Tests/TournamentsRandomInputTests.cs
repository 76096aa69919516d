/*
 * Plays a tournament through 600 random actions and checks that the total at the end is the sum of
 * the games that count. RestlessGuest acts on the screens and the service, while the loop itself
 * sometimes reports a finished game. A handler collects the score of each completed game, and the
 * sum of that list is the expected total.
 */
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Tournaments.Tests;

/// <summary>Random taps, restarts and interruptions in a tournament. Each game must count once.</summary>
public sealed class TournamentsRandomInputTests
{
    private const int TrialGames = 3;

    [Theory]
    [InlineData("phone-short", "en", 332)]
    [InlineData("tablet", "ar", 321)]
    public void Random_actions_never_block_a_tournament_or_lose_points(string device, string language, int seed)
    {
        using var player = new CupPlayer(DeviceProfile.Named(device), language: language);
        var run = player.Run;
        var random = new Random(seed);
        var restless = new RestlessGuest(run, seed, "Settings", "SetUp", "NewGame")
        {
            StopService = player.StopService,
            StartService = player.StartService,
            SleepUntilTomorrow = () => run.World.Clock.Local = run.World.Clock.Local.AddHours(5),
            Draggable = () => run.World.First<ScrollArea>(),
            Favourite = "Sheet/Tournament",
        };
        List<int> scores = [];
        TournamentsAppStateSender? heard = null;
        for (var i = 0; i < 600; i++)
        {
            restless.Act();
            var games = (TournamentsAppStateSender)CupPlayer.Controller.Data.AppStateSender;
            // A restart brings a new sender without the handler, so a changed reference means
            // subscribing again. Subscribing on each pass would add a score several times.
            if (games != heard)
                games.OnLevelCompleted += scores.Add; // the game was restarted
            heard = games;
            if (random.Next(20) == 0)
                games.LevelCompleted(random.Next(50, 300));
        }
        // The guest may have left the service stopped, so it has to run again before totals are
        // compared.
        restless.RestartService();
        run.SetOnline(true);
        restless.Settle();
        player.Restart();
        // The first three scores belong to the trial: 150, 90, 200, 80 and 120 give 200. With
        // three games or fewer the sum is 0.
        run.Until(() => CupPlayer.Tournament?.TotalScore == scores.Skip(TrialGames).Sum());
    }
}
