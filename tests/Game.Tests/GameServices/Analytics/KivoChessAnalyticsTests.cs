/*
 * Compares the names and parameters of analytics events with the expected text. Events are read in
 * two ways: Told parses the run's analytics log, which covers a whole session, while Record
 * registers a plugin that collects the events sent after it. Both turn an event into a Line, whose
 * parameters are one string of name=value pairs, so a test can compare all of it or just its start
 * or end. Some tests play through the interface, and others call KivoChessAnalytics directly with
 * a match and a round they have built.
 */
using KivoChess.Chess;
using KivoChess.Desktop;
using KivoChess.Engine;
using Newtonsoft.Json.Linq;

namespace KivoChess.Game.Tests;

/// <summary>Checks the analytics events of a game, for a player who has agreed to them.</summary>
public sealed class KivoChessAnalyticsTests
{
    [Fact]
    public void A_game_is_reported_from_its_first_move_to_its_continuation()
    {
        using var run = TestRun.Start<ChessApp>(DeviceProfile.PhoneShort);
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move(new(ChessSquare.E2, ChessSquare.E4));
        // The player's move counts only after it is confirmed. The history then has to reach two
        // entries, the player's move and the bot's reply, before the game is left.
        run.Until(() => MatchPlayer.IsToConfirm);
        run.Tap("Answers/Confirm");
        run.Until(() => player.MayMove && player.Game.MoveHistory.Count == 2);
        run.Back();
        run.Until(() => run.Scene == "Menu");
        player.StartFromMenu("Continue");

        var told = Told(run);
        // The two g_move events are the player's move and the bot's reply. Screen events are
        // filtered out, so the list shows just the course of the game, in order.
        Assert.Equal(
            ["g_game_start", "g_hint_add", "g_move", "g_move", "g_game_quit", "g_game_continue"],
            told.Select(line => line.Name).Where(name => name is not ("g_screen" or "g_screen_action"))
        );
        Assert.Equal(
            "placement=main_screen difficulty=easy board_settings=* user_color=white score_to_win=5 round_number=1 rounds_won=0 rounds_lose=0",
            told.First("g_game_start")
        );
        Assert.Equal("difficulty=easy reason=free", told.First("g_hint_add"));
        // The values between this start and the end checked below are left open, so the test does
        // not depend on how the position is evaluated.
        Assert.StartsWith(
            "difficulty=easy board_settings=* user_color=white whose_move=user delta_pawns=",
            told.First("g_move"),
            StringComparison.Ordinal
        );
        Assert.EndsWith(
            "move_number=1 check=0 checkmate=0 figure=pawn field_from=e2 field_to=e4",
            told.First("g_move"),
            StringComparison.Ordinal
        );
        // The bot's reply has move number 1 as well, because a move of each side shares one
        // number. In the same way, the quit event below counts moves=1 after two entries in the
        // history.
        Assert.StartsWith(
            "difficulty=easy board_settings=* whose_move=bot move_number=1 ",
            told.Last(line => line.Name == "g_move").Parameters,
            StringComparison.Ordinal
        );
        Assert.StartsWith(
            "difficulty=easy board_settings=* undos=0 user_color=white moves=1 time_1s=",
            told.First("g_game_quit"),
            StringComparison.Ordinal
        );
    }

    /// <summary>
    /// Castling replaces the figure and both fields with its notation: E1G1 gives 0-0 and E8C8
    /// gives 0-0-0. The en passant case names the captured pawn although the target square d6 is
    /// not where that pawn stood.
    /// </summary>
    [Theory]
    [InlineData(
        "E1G1",
        ChessMoveType.Castle,
        ChessPieceType.King,
        "check=0 checkmate=0 figure=0-0 field_from=0-0 field_to=0-0"
    )]
    [InlineData(
        "E8C8",
        ChessMoveType.Castle,
        ChessPieceType.King,
        "check=0 checkmate=0 figure=0-0-0 field_from=0-0-0 field_to=0-0-0"
    )]
    [InlineData(
        "E5D6",
        ChessMoveType.EnPassant,
        ChessPieceType.Pawn,
        "eaten_figure=pawn check=0 checkmate=0 figure=pawn field_from=e5 field_to=d6",
        ChessPieceType.Pawn
    )]
    [InlineData(
        "A7A8",
        ChessMoveType.Promotion,
        ChessPieceType.Pawn,
        "check=0 checkmate=0 promoting=queen figure=pawn field_from=a7 field_to=a8"
    )]
    [InlineData(
        "G1F3",
        ChessMoveType.Normal,
        ChessPieceType.Knight,
        "eaten_figure=rook check=0 checkmate=0 figure=knight field_from=g1 field_to=f3",
        ChessPieceType.Rook
    )]
    public void Special_moves_are_reported_with_their_own_values(
        string way,
        ChessMoveType type,
        ChessPieceType piece,
        string expected,
        ChessPieceType? captured = null
    )
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var sent = Record(run);
        var match = new KivoChessMatch();
        // The promotion type is a queen in every case, but "promoting" may appear only for a
        // promotion. It would stand between "checkmate" and "figure", so the other expected texts
        // fail if it is sent for them.
        var done = new ChessMoveHistory
        {
            Move = ChessMove.Parse(way),
            Type = type,
            Piece = new(piece, ChessColor.Black),
            PromotionType = ChessPieceType.Queen,
            Capture = captured is { } taken ? new(taken, ChessColor.White) : null,
        };
        MatchPlayer
            .Service<KivoChessAnalytics>()
            .SendGMove(
                new(0, match, false) { ChessGame = new() },
                match,
                new(),
                new(done, IsByPlayer: false, IsCheck: false, IsCheckmate: false)
            );
        // The leading space makes the match start at a whole parameter, and Assert.Single also
        // proves that the call sent exactly one event.
        Assert.EndsWith(" " + expected, Assert.Single(sent.Lines).Parameters, StringComparison.Ordinal);
    }

    [Fact]
    public void Only_events_of_rounds_have_the_first_position_of_a_challenge()
    {
        using var run = MatchPlayer.Start(NewModesType.Challenges);
        var sent = Record(run);
        MatchPlayer.Service<DifficultyProvider>().SetType(DifficultyType.Hard, 0);
        var match = new KivoChessMatch();
        // The level, balance and starting position are set by hand, so that the test can tell
        // which of them reach an event.
        var round = new KivoChessGame(0, match, false)
        {
            ChessGame = new(),
            StartingFEN = "8/8",
            Level = 3,
            Balance = "b",
        };
        var analytics = MatchPlayer.Service<KivoChessAnalytics>();
        analytics.SendGGameQuit(round, match);
        analytics.SendGHintNeeded(round, match);
        // The bot difficulty is read from the provider set to hard above, so the expected text
        // follows the configuration in use.
        var level = $"level_num=3 balance=b bot_difficulty={MatchPlayer.Service<DifficultyProvider>().GetValue()}";
        // The quit event must end with the starting position. The hint event is compared as a
        // whole, so a fen in it would fail the test.
        Assert.EndsWith($" {level} fen=8/8", sent.Lines[0].Parameters, StringComparison.Ordinal);
        Assert.Equal($"difficulty=hard {level}", sent.Lines[1].Parameters);
    }

    [Fact]
    public void Certain_numbers_of_finished_rounds_are_reported()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var sent = Record(run);
        var (analytics, profile) = (
            MatchPlayer.Service<KivoChessAnalytics>(),
            MatchPlayer.Service<GameProfileManager>()
        );
        // Round 0 checks that nothing is reported before a round is finished. The rounds are lost
        // ones, which shows that defeats count as finished too.
        for (var round = 0; round <= 200; round++)
        {
            if (round > 0)
                profile.OnGameFailed();
            // Moves are to be reported while fewer than five rounds are finished, that is for
            // counts 0 to 4.
            Assert.Equal(round < 5, analytics.NeedSendGMove);
            // Remembering the count lets the test look at just the events that this pass of the
            // loop adds.
            var before = sent.Lines.Count;
            analytics.SendSolved();
            analytics.SendEveryGame();
            var told = string.Join(' ', sent.Lines.Skip(before).Select(line => line.Name));
            // 30 is a multiple of 5, 10 and 30 and also has its own solved event. 200 is a
            // multiple of 5, 10, 50 and 100 but not of 30, and has no solved event. After 4 rounds
            // nothing is due.
            if (round is 0 or 1 or 4 or 30 or 200)
                Assert.Equal(
                    round switch
                    {
                        1 => "solved1",
                        30 => "solved30 every5game every10game every30game",
                        200 => "every5game every10game every50game every100game",
                        _ => "",
                    },
                    told
                );
        }
    }

    [Fact]
    public void Undoes_and_settings_are_reported_when_the_player_uses_them()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        run.Until(() => run.Scene == "Menu");
        var sent = Record(run);
        // The settings are opened twice to show that each opening is reported, not just the first.
        for (var times = 0; times < 2; times++)
        {
            run.Tap("Safe/Settings");
            run.Until(() => run.Shown<SettingsScreenVc>());
            run.Seconds(0.5);
            run.Tap("Safe/Done");
            run.Seconds(0.5);
        }
        Assert.Equal(["placement=main_screen", "placement=main_screen"], sent.Named("g_settings_display"));

        player.StartFromMenu();
        // With no undo left, tapping the button reports that a hint is needed.
        MatchPlayer.Service<GameProfileManager>().UndoCount = 0;
        run.Until(() => player.MayMove);
        run.Tap("TakeBack/Undo");
        Assert.Equal(["difficulty=easy"], sent.Named("g_hint_needed"));
    }

    [Fact]
    public void A_round_is_reported_after_its_last_move()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        // The black king on g8 is shut in by its own pawns on f7, g7 and h7, so the rook's move to
        // d8 is mate and ends the round with one move.
        player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1");
        var sent = Record(run);
        player.Move(new(ChessSquare.D1, ChessSquare.D8));
        run.Until(() => player.IsOver);
        // The spaces at both ends make the first and last values match as whole parameters.
        Assert.Contains(
            " moves=1 result=win reason=checkmate ",
            sent.Lines.First("g_game_finish"),
            StringComparison.Ordinal
        );
    }

    [Fact]
    public void A_difficulty_is_reported_when_a_match_unlocks_it()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        // The match needs a single win, so this one mate also wins the match. That unlocks medium,
        // the difficulty reported below.
        player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 0, lost: 0, toWin: 1);
        var sent = Record(run);
        player.Move(new(ChessSquare.D1, ChessSquare.D8));
        run.Until(() => player.IsOver);
        Assert.Equal(["difficulty=medium"], sent.Named("g_difficulty_unlocked"));
    }

    /// <summary>
    /// Registers a recorder under the name of the analytics plugin. Events sent before this call
    /// are not in its list, so tests call it just before the part they check.
    /// </summary>
    private static Recorder Record(TestRun run)
    {
        var sent = new Recorder();
        run.World.Native.Register("com.kivolane.analytics.engine.AnalyticsPlugin", sent);
        return sent;
    }

    /// <summary>
    /// Reads the events from the run's analytics log, in the order of its lines, and keeps those
    /// whose name starts with "g_".
    /// </summary>
    private static List<Line> Told(TestRun run) =>
        [
            .. run.Lines("analytics")
                .Select(JObject.Parse)
                .Where(line => line["event"]!.ToString().StartsWith("g_", StringComparison.Ordinal))
                .Select(line => new Line(line["event"]!.ToString(), (JObject)line["parameters"]!)),
        ];

    private sealed class Recorder : NativePlugin
    {
        public List<Line> Lines { get; } = [];

        public IEnumerable<string> Named(string name) =>
            Lines.Where(line => line.Name == name).Select(line => line.Parameters);

        /// <summary>
        /// The parameters are parsed on arrival, so a malformed JSON text throws here instead of
        /// being recorded.
        /// </summary>
        public void AnalyticsSendEvent(string name, string json) => Lines.Add(new(name, JObject.Parse(json)));
    }
}

/// <summary>
/// An event with its parameters in their order. The value of "board_settings" is left out, because most tests do not
/// care which board aids are on.
/// </summary>
internal sealed record Line(string Name, string Parameters)
{
    /// <summary>
    /// Joins the properties in the order of the JSON, so a change of order breaks the comparisons.
    /// For example, difficulty "easy" followed by any board settings becomes "difficulty=easy
    /// board_settings=*".
    /// </summary>
    public Line(string name, JObject parameters)
        : this(
            name,
            string.Join(
                ' ',
                parameters.Properties().Select(one => $"{one.Name}={(one.Name == "board_settings" ? "*" : one.Value)}")
            )
        ) { }
}

internal static class Lines
{
    /// <summary>
    /// Returns the parameters of the first event with this name, and throws if there is none, which
    /// fails the calling test.
    /// </summary>
    public static string First(this IEnumerable<Line> lines, string name) =>
        lines.First(line => line.Name == name).Parameters;
}
