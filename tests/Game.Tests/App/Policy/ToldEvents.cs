/*
 * Checks the names, order and parameters of the analytics events about a game. The first test
 * plays, quits and continues a match and reads the recorded lines back through Told. The second
 * sends single moves straight to the analytics service and catches them in a Recorder. Both turn
 * events into Line records, whose parameters are one string, so that order is checked along with
 * values.
 */
using KivoChess.Chess;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;
using Newtonsoft.Json.Linq;

namespace KivoChess.Game.Tests.Policy;

/// <summary>What the records hold of a game, for a player who has agreed to keep them.</summary>
public sealed class ToldEvents
{
    [Fact]
    public void A_game_is_told_from_its_first_move_to_its_continuation()
    {
        using var run = TestRun.Start<ChessApp>(DeviceProfile.PhoneShort);
        // Agreeing matters here, because the test reads what is recorded for a player who
        // consented.
        run.Tap("Consent/Safe/Page/Answers/Yes");
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move(new(ChessSquare.E2, ChessSquare.E4));
        run.Until(() => MatchPlayer.IsToConfirm);
        run.Tap("Answers/Confirm");
        // Two entries in the history mean that the opponent has replied, so both g_move events are
        // expected.
        run.Until(() => player.MayMove && player.Game.MoveHistory.Count == 2);
        run.Back();
        run.Until(() => run.Scene == "Menu");
        player.StartFromMenu("Continue");

        var told = Told(run);
        // Events about screens are left out, because only the order of the game's own events is
        // checked.
        Assert.Equal(["g_game_start", "g_hint_add", "g_move", "g_move", "g_game_quit", "g_game_continue"],
            told.Select(line => line.Name).Where(name => name is not ("g_screen" or "g_screen_action")));
        Assert.Equal("placement=main_screen difficulty=easy board_settings=* user_color=white score_to_win=5 round_number=1 rounds_won=0 rounds_lose=0", told.First("g_game_start"));
        Assert.Equal("difficulty=easy reason=free", told.First("g_hint_add"));
        // The number after delta_pawns is left open, so the text is checked in two halves around
        // it. The first g_move is the player's and the last one the opponent's.
        Assert.StartsWith("difficulty=easy board_settings=* user_color=white whose_move=user delta_pawns=", told.First("g_move"), StringComparison.Ordinal);
        Assert.EndsWith("move_number=1 check=0 checkmate=0 figure=pawn field_from=e2 field_to=e4", told.First("g_move"), StringComparison.Ordinal);
        Assert.StartsWith("difficulty=easy board_settings=* whose_move=bot move_number=1 ", told.Last(line => line.Name == "g_move").Parameters, StringComparison.Ordinal);
        // The check stops before the time, which depends on the run. One move is counted here
        // although the history holds two entries, one for each side.
        Assert.StartsWith("difficulty=easy board_settings=* undos=0 user_color=white moves=1 time_1s=", told.First("g_game_quit"), StringComparison.Ordinal);
    }

    /// <summary>
    /// Castling is told by its side instead of its squares: E1G1 becomes 0-0 and E8C8 becomes
    /// 0-0-0.
    /// </summary>
    [Theory]
    [InlineData("E1G1", ChessMoveType.Castle, ChessPieceType.King, "check=0 checkmate=0 figure=0-0 field_from=0-0 field_to=0-0")]
    [InlineData("E8C8", ChessMoveType.Castle, ChessPieceType.King, "check=0 checkmate=0 figure=0-0-0 field_from=0-0-0 field_to=0-0-0")]
    [InlineData("E5D6", ChessMoveType.EnPassant, ChessPieceType.Pawn, "eaten_figure=pawn check=0 checkmate=0 figure=pawn field_from=e5 field_to=d6", ChessPieceType.Pawn)]
    [InlineData("A7A8", ChessMoveType.Promotion, ChessPieceType.Pawn, "check=0 checkmate=0 promoting=queen figure=pawn field_from=a7 field_to=a8")]
    [InlineData("G1F3", ChessMoveType.Normal, ChessPieceType.Knight, "eaten_figure=rook check=0 checkmate=0 figure=knight field_from=g1 field_to=f3", ChessPieceType.Rook)]
    public void Special_moves_have_their_own_words(string way, ChessMoveType type, ChessPieceType piece, string expected, ChessPieceType? captured = null)
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var sent = new Recorder();
        // Registered once the menu is open, so nothing sent before reaches the recorder and
        // Assert.Single finds just the move below.
        run.World.Native.Register("com.kivolane.analytics.engine.AnalyticsPlugin", sent);
        var match = new KivoChessMatch();
        // A promotion piece is set in every case, but only the row with a promotion expects the
        // word promoting.
        var done = new ChessMoveHistory
        {
            Move = ChessMove.Parse(way), Type = type, Piece = new(piece, ChessColor.Black), PromotionType = ChessPieceType.Queen,
            Capture = captured is { } taken ? new(taken, ChessColor.White) : null,
        };
        MatchPlayer.Service<KivoChessAnalytics>().SendGMove(new(0, match, false) { ChessGame = new() }, match, new(), new(done, ByPlayer: false, Check: false, Checkmate: false));
        // The leading space makes the expected text start at a whole parameter name.
        Assert.EndsWith(" " + expected, Assert.Single(sent.Lines).Parameters, StringComparison.Ordinal);
    }

    private static List<Line> Told(TestRun run) => [.. run.Lines("analytics").Select(JObject.Parse)
        .Where(line => line["event"]!.ToString().StartsWith("g_", StringComparison.Ordinal))
        .Select(line => new Line(line["event"]!.ToString(), (JObject)line["parameters"]!))];

    private sealed class Recorder : NativePlugin
    {
        public List<Line> Lines { get; } = [];
        public void AnalyticsSendEvent(string name, string json) => Lines.Add(new(name, JObject.Parse(json)));
    }
}

/// <summary>An event, with its parameters in their order. Which board aids are on does not matter here.</summary>
internal sealed record Line(string Name, string Parameters)
{
    /// <summary>
    /// For example, move_number 1 and check 0 become "move_number=1 check=0". The value of
    /// board_settings is replaced by a star, so expected texts hold whichever aids are on.
    /// </summary>
    public Line(string name, JObject parameters)
        : this(name, string.Join(' ', parameters.Properties().Select(one => $"{one.Name}={(one.Name == "board_settings" ? "*" : one.Value)}"))) { }
}

internal static class Lines
{
    /// <summary>
    /// Gives only the parameters, and throws if no event has this name, which fails the test.
    /// </summary>
    public static string First(this IEnumerable<Line> lines, string name) => lines.First(line => line.Name == name).Parameters;
}
