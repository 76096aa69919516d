using System.Runtime.CompilerServices;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Runs a game whose player has no undoes left. The videos that bring new ones can fail.</summary>
internal sealed class OfferRun : IDisposable
{
    private const string NoAds = "NotReady";

    /// <param name="ads">
    /// Whether the device shows placeholder ads and videos. Most players' computers show none.
    /// </param>
    public OfferRun(
        DeviceProfile? profile = null,
        bool ads = true,
        WorldOptions? options = null,
        [CallerMemberName] string test = ""
    )
    {
        Run = TestRun.Start(
            world =>
            {
                Break(world, NoAds);
                MatchPlayer.SwitchRatingsOn(world);
                new ChessApp { Ads = ads }.Begin(world);
            },
            profile ?? DeviceProfile.PhoneShort,
            options: options,
            test: test
        );
        Player = new(Run);
    }

    /// <summary>Starts a game and plays up to the player's second move.</summary>
    public void Begin()
    {
        MatchPlayer.SkipLesson();
        Run.Tap("Consent/Safe/Page/Answers/No");
        Run.Until(() => Run.Scene == "Menu");
        MatchPlayer.Service<GameProfileManager>().UndoCount = 0;
        Player.StartFromMenu();
        Player.Move();
        Run.Until(() => Player.MayMove);
    }

    public TestRun Run { get; }
    public MatchPlayer Player { get; }

    public static int Undoes => MatchPlayer.Service<UndoCountProvider>().UndoCount;
    public static bool IsLocked => MatchPlayer.Service<InputLocker>().IsLocked;

    /// <summary>Makes the next videos fail, by writing the fault into the simulated device's settings file.</summary>
    public void Break(string fault)
    {
        Break(Run.World, fault);
        Run.Seconds(1.5);
    }

    /// <summary>Checks that the game continues: makes a move, and undoes it if an undo is left.</summary>
    public void PlayOn()
    {
        Assert.False(IsLocked);
        Break(NoAds);
        Player.Move();
        Run.Until(() => Player.MayMove);
        if (Undoes == 0)
            return;
        var (before, undoes) = (Player.Game.ChessPosition.FEN, Undoes);
        Run.Tap("TakeBack/Undo");
        Run.Until(() => Player.MayMove);
        Assert.NotEqual(before, Player.Game.ChessPosition.FEN);
        Assert.Equal(undoes - 1, Undoes);
    }

    public void Dispose() => Run.Dispose();

    private static void Break(World world, string fault)
    {
        var settings = Path.Combine(world.Files.Data, "device", "settings.json");
        Directory.CreateDirectory(Path.GetDirectoryName(settings)!);
        File.WriteAllText(settings, $$"""{ "ad_fault": "{{fault}}" }""");
    }
}
