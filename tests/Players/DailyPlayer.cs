using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Players;

/// <summary>Plays the real game with the real service, whose daily levels are won with one move.</summary>
public sealed class DailyPlayer : IDisposable
{
    public const string MateInOne = "6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1";
    public const string MatedInOne = "3r2k1/5ppp/8/8/8/8/P5PP/7K w - - 0 1";

    /// <summary>Day on which the game starts, unless a test chooses another one.</summary>
    public static readonly DateTime Today = new(2026, 3, 19);

    private readonly string _positions = Path.GetTempFileName();
    private readonly GameService _service;

    /// <param name="fen">Position of each daily level, or null for the real levels.</param>
    /// <param name="service">Another service that responds to the game, or null for the real one.</param>
    /// <param name="played">Days that the player has already played.</param>
    /// <param name="before">Further preparations before the game starts.</param>
    /// <param name="reports">Whether the player agrees to analytics.</param>
    /// <param name="region">The player's region. Empty if the system does not provide it.</param>
    public DailyPlayer(
        DeviceProfile? profile = null,
        string now = "2026-03-19 12:00",
        string language = "en",
        bool dark = false,
        string? fen = MateInOne,
        bool online = true,
        bool tournaments = false,
        Uri? service = null,
        DailyChallengeCommonData? played = null,
        Action? before = null,
        bool reports = false,
        string? region = null,
        [CallerMemberName] string test = ""
    )
    {
        _service = new(options =>
            options with
            {
                PositionsFile = File.Exists(_positions) ? _positions : null,
                OnError = Console.Error.WriteLine,
            }
        );
        File.WriteAllText(
            _positions,
            $"[{string.Join(',', Enumerable.Repeat($$"""{"fen":"{{fen}}","chance":99,"about":"mate"}""", 400))}]"
        );
        if (fen is null)
            File.Delete(_positions);
        Run = TestRun.Start(
            world =>
            {
                var features = _service.For(world);
                MatchPlayer.SwitchRatingsOn(world);
                if (!online)
                    StopService();
                online = true; // the service is available after a restart
                if (played is not null)
                    new SettingsStore().SetValue("DailyChallenge_Data", played);
                played = null; // after a restart the saved progress is used
                new ChessApp
                {
                    Features = (service is null ? features : GameFeatures.All(service)) with
                    {
                        LiveOps = false,
                        Tournaments = tournaments,
                    },
                }.Begin(world);
                MatchPlayer.SkipLesson();
                before?.Invoke();
            },
            profile ?? DeviceProfile.PhoneShort,
            now,
            new()
            {
                Language = language,
                Region = region,
                Dark = dark,
                Reachability = Reachability.Local,
            },
            test
        );
        Run.Tap(reports ? "Consent/Safe/Page/Answers/Yes" : "Consent/Safe/Page/Answers/No");
        Run.Until(() => Run.Scene == "Menu");
        Run.Seconds(1);
    }

    public TestRun Run { get; }
    public static DailyChallengeController Controller => DailyChallengeContext.Service<DailyChallengeController>();
    public static DailyChallengeDataController Days => DailyChallengeContext.Service<DailyChallengeDataController>();

    public void StopService() => _service.Kill();

    public void StartService() => _service.Revive();

    public void ReplaceService() => _service.Replace();

    /// <summary>Gives checkmate on the board, and waits for the next screen.</summary>
    public void Win()
    {
        var player = ComeToBoard();
        player.Move(new ChessMove(ChessSquare.Parse("a1"), ChessSquare.Parse("a8")));
        player.Confirm();
        Run.Until(() => Run.Shown<DailyChallengeWinScreen>());
        Run.Seconds(1.5);
    }

    /// <summary>Waits until the daily level has started and the player can move.</summary>
    public MatchPlayer ComeToBoard() => MatchPlayer.ComeToBoard(Run);

    public void Dispose()
    {
        Run.Dispose();
        _service.Dispose();
        File.Delete(_positions);
    }
}
