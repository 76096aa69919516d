using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

/// <summary>Somebody who plays the real game against the real service, on a clock of the test's own.</summary>
internal sealed class EventPlayer : IDisposable
{
    /// <summary>Three days into the letters from the coast, which go on for ten more.</summary>
    public const string DuringPostcardEvent = "2026-03-19 12:00";

    /// <summary>Four days into the road north.</summary>
    public const string DuringMapEvent = "2026-03-05 12:00";

    private readonly GameService _service;

    /// <param name="packs">What the service offers: a folder of <see cref="TestPacks"/>.</param>
    /// <param name="won">Ordinary matches that the player has won already.</param>
    /// <param name="link">With which he has opened the game.</param>
    public EventPlayer(string now = DuringPostcardEvent, string? packs = null, int won = 1, bool online = true, DeviceProfile? profile = null,
        string language = "en", bool dark = false, string? link = null, [CallerMemberName] string test = "")
    {
        _service = new(options => options with
        {
            ProgramFolder = packs ?? TestPacks.WithMinimalScreens,
            OnError = problem => { if (!ExpectsServiceErrors) Console.Error.WriteLine(problem); },
        });
        var isFirst = true;
        Run = TestRun.Start(world =>
        {
            if (isFirst && won > 0) new SettingsStore().SetValue("LiveOps.WonMatches", won);
            isFirst = false;
            var features = _service.For(world);
            if (!online) StopService();
            online = true;
            App = new() { Features = features with { Tournaments = false }, Link = link };
            App.Begin(world);
            MatchPlayer.SkipLesson();
        }, profile ?? DeviceProfile.PhoneShort, now, new() { Language = language, Dark = dark, Reachability = Reachability.Local }, test);
        try
        {
            Run.Tap("Consent/Safe/Page/Answers/Yes");
            Run.Until(() => Run.Scene == "Menu");
            Run.Seconds(1);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public TestRun Run { get; }
    public ChessApp App { get; private set; } = null!;

    /// <summary>A test has broken it on purpose.</summary>
    public bool ExpectsServiceErrors { get; init; }
    public static LiveOpsController Controller => LiveOpsContext.GetInstance<LiveOpsController>()!;
    public static LiveOpsEvent? Event => Controller.CurrentEvent;

    /// <summary>Everything of the event is there.</summary>
    public EventPlayer WaitForEvent()
    {
        Run.Until(() => Event is { CanShowFullUi: true });
        return this;
    }

    public void OpenEvent()
    {
        Run.Tap("Event/Content/EventBanner");
        Run.Until(() => Run.Shown<LiveOpsEventScreenBase>());
        Run.Seconds(0.5);
    }

    /// <summary>From the event's screen into its next level, with one move and its answer.</summary>
    public void BeginLevel()
    {
        Run.Tap("Bare/Play");
        var player = ComeToBoard();
        player.Move(new ChessMove(ChessSquare.Parse("a1"), ChessSquare.Parse("b1")));
        player.Confirm();
        Run.Until(() => player.MayMove);
    }

    /// <summary>From a level that has begun back to the event's screen.</summary>
    public void LeaveLevel()
    {
        Run.Until(() => Run.CanTap("NavBar/Back"));     // the day's reminders have gone
        new MatchPlayer(Run).Leave();
        Run.Until(() => Run.Shown<LiveOpsEventScreenBase>());
        Run.Seconds(0.5);
    }

    /// <summary>From the event's screen to the result of its next level.</summary>
    public void WinLevel()
    {
        Run.Tap("Bare/Play");
        Mate();
        Run.Until(() => Run.Shown<WinScreenView>());
        Run.Seconds(3);
    }

    public void Mate()
    {
        var player = ComeToBoard();
        player.Move(new ChessMove(ChessSquare.Parse("a1"), ChessSquare.Parse("a8")));
        player.Confirm();
    }

    /// <summary>The king has to take the rook, and with a draw the level is lost.</summary>
    public void GiveRookAway()
    {
        var player = ComeToBoard();
        player.Move(new ChessMove(ChessSquare.Parse("a1"), ChessSquare.Parse("h1")));
        player.Confirm();
        Run.Until(() => player.MayMove);
        player.Move(new ChessMove(ChessSquare.Parse("h1"), ChessSquare.Parse("h8")));
        player.Confirm();
    }

    public void ComeBackToEvent()
    {
        Run.Tap("Next");
        Run.Until(() => Run.Shown<LiveOpsEventScreenBase>());
        Run.Seconds(0.5);
    }

    public MatchPlayer ComeToBoard() => MatchPlayer.ComeToBoard(Run);

    /// <summary>Days pass while the game lies in the background.</summary>
    public void ComeBackOn(string date)
    {
        Run.World.Clock.Local = DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture);
        foreach (var hook in Run.World.All<IAppHook>().ToArray()) hook.OnFocus(true);
        Run.Seconds(0.5);
    }

    /// <summary>Names of the reports since the game began, with those parameters that are asked for.</summary>
    public string[] GetAnalyticsEvents(string beginning = "liveops_") => [.. Run.Lines("analytics").Where(line => line.Contains(beginning, StringComparison.Ordinal))];

    public void StopService() => _service.Kill();
    public void StartService() => _service.Revive();

    public void Dispose()
    {
        Run.Dispose();
        _service.Dispose();
    }
}
