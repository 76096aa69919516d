using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

/// <summary>Plays the real game with the real service. The test sets the clock.</summary>
internal sealed class EventPlayer : IDisposable
{
    /// <summary>Third day of the event with postcards, which lasts ten more days.</summary>
    public const string DuringPostcardEvent = "2026-03-19 12:00";

    /// <summary>Fourth day of the event with a map.</summary>
    public const string DuringMapEvent = "2026-03-05 12:00";

    /// <summary>Date after the event with a map, when the event with postcards has started.</summary>
    public const string AfterMapEvent = "2026-03-16 12:00";

    private readonly GameService _service;

    /// <param name="packs">Folder with the packs that the service offers, created by <see cref="TestPacks"/>.</param>
    /// <param name="won">Number of ordinary matches that the player has already won.</param>
    /// <param name="link">Link that started the game, or null.</param>
    public EventPlayer(
        string now = DuringPostcardEvent,
        string? packs = null,
        int won = 1,
        bool online = true,
        DeviceProfile? profile = null,
        string language = "en",
        bool dark = false,
        string? link = null,
        [CallerMemberName] string test = ""
    )
    {
        _service = new(options =>
            options with
            {
                ProgramFolder = packs ?? TestPacks.WithMinimalScreens,
                OnError = problem =>
                {
                    if (!ExpectsServiceErrors)
                        Console.Error.WriteLine(problem);
                },
            }
        );
        var isFirst = true;
        Run = TestRun.Start(
            world =>
            {
                if (isFirst && won > 0)
                    new SettingsStore().SetValue("LiveOps.WonMatches", won);
                isFirst = false;
                var features = _service.For(world);
                if (!online)
                    StopService();
                online = true;
                App = new() { Features = features with { Tournaments = false }, Link = link };
                App.Begin(world);
                MatchPlayer.SkipLesson();
            },
            profile ?? DeviceProfile.PhoneShort,
            now,
            new()
            {
                Language = language,
                Dark = dark,
                Reachability = Reachability.Local,
            },
            test
        );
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

    /// <summary>Starts the game with the real event with postcards, and opens its screen.</summary>
    /// <param name="won">Number of levels that the player has already won.</param>
    public static EventPlayer OpenPostcards(
        int won = 0,
        DeviceProfile? profile = null,
        [CallerMemberName] string test = ""
    )
    {
        var player = new EventPlayer(packs: AppContext.BaseDirectory, profile: profile, test: test).WaitForEvent();
        Controller.CommonProgress.CompleteTutorial(LiveOpsEventType.postcard);
        for (var level = 1; level <= won; level++)
            Event!.SetLevelProgress($"{level}", 1);
        Event!.VisitReward();
        player.OpenEvent();
        player.Run.Seconds(1);
        return player;
    }

    public TestRun Run { get; }
    public ChessApp App { get; private set; } = null!;

    /// <summary>Whether errors of the service are expected. They are not printed then.</summary>
    public bool ExpectsServiceErrors { get; init; }
    public static LiveOpsController Controller => LiveOpsContext.GetInstance<LiveOpsController>()!;
    public static LiveOpsEvent? Event => Controller.CurrentEvent;

    /// <summary>Whether the current event is loading its pictures, which takes a few frames.</summary>
    public static bool IsLoadingPictures =>
        LiveOpsContext.GetInstance<LiveOpsController>()?.CurrentEvent
            is { PackagesValidation.IsValidatingResources: true };

    /// <summary>Waits until the event is completely loaded.</summary>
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

    /// <summary>
    /// Starts the next level from the event's screen, makes one move, and waits for the computer's move.
    /// </summary>
    public void BeginLevel()
    {
        Run.Tap("Bare/Play");
        var player = ComeToBoard();
        player.Move(new ChessMove(ChessSquare.Parse("a1"), ChessSquare.Parse("b1")));
        player.Confirm();
        Run.Until(() => player.MayMove);
    }

    /// <summary>Leaves a started level and returns to the event's screen.</summary>
    public void LeaveLevel()
    {
        Run.Until(() => Run.CanTap("NavBar/Back")); // the daily reminders have disappeared
        new MatchPlayer(Run).Leave();
        Run.Until(() => Run.Shown<LiveOpsEventScreenBase>());
        Run.Seconds(0.5);
    }

    /// <summary>Starts and wins the next level, and waits for its result.</summary>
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

    /// <summary>
    /// Ends the level with a draw, which counts as lost. The computer's king has to capture the rook.
    /// </summary>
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

    /// <summary>
    /// Lets the event with a map end, closes its finish popup, and waits until the next event starts to load its
    /// pictures.
    /// </summary>
    public void FinishMapEvent()
    {
        WaitForEvent();
        Event!.SetLevelComplete("1");
        ComeBackOn(AfterMapEvent);
        Run.Until(() => Run.Shown<EventFinishedPopUpVc>());
        Run.Seconds(1);
        Run.Tap("EventFinished/Card/Button");
        Run.Until(() => Event is { Id: 54, CanShowBanner: true } && IsLoadingPictures);
    }

    /// <summary>Sets the clock and returns to the game as if it had been in the background meanwhile.</summary>
    public void ComeBackOn(string date)
    {
        Run.World.Clock.Local = DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture);
        foreach (var hook in Run.World.All<IAppHook>().ToArray())
            hook.OnFocus(true);
        Run.Seconds(0.5);
    }

    /// <summary>Returns the analytics events of this game whose line contains the text.</summary>
    public string[] GetAnalyticsEvents(string beginning = "liveops_") =>
        [.. Run.Lines("analytics").Where(line => line.Contains(beginning, StringComparison.Ordinal))];

    public void StopService() => _service.Kill();

    public void StartService() => _service.Revive();

    public void Dispose()
    {
        Run.Dispose();
        _service.Dispose();
    }
}
