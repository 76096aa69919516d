/*
 * Starts levels with FifthMode.Begin and checks their progress, their results and that the saved
 * ordinary match stays as it was. Listen collects the results that GameManager raises, so it has
 * to be called before a level ends; the first test calls it after its restart, on the manager of
 * the restarted app. Saves takes a snapshot of the save files, to be compared with a later one.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Plays single levels, such as those of an event, while an ordinary match is saved.</summary>
public sealed class GameModeProvidersTests
{
    /// <summary>A position that White always wins.</summary>
    private const string Easy = "7k/8/3p4/8/8/8/8/RQ2K3 w - - 0 1";
    /// <summary>
    /// The rook mates with d1-d8, because the king on g8 is shut in by its own pawns on f7, g7 and
    /// h7.
    /// </summary>
    private const string MateInOne = "6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1";
    /// <summary>
    /// The queen's move g5-g6 takes g7, g8 and h7 from the king on h8 without giving check, and
    /// Black has no other piece, so the game is drawn.
    /// </summary>
    private const string StalemateInOne = "7k/8/8/6Q1/8/8/8/K7 w - - 0 1";

    [Fact]
    public void A_level_can_be_left_continued_and_won_without_changing_the_saved_match()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        player.Move();
        run.Until(() => player.MayMove);
        player.Leave();
        // Taken after leaving the match and before the level begins, so any later difference comes
        // from the level.
        var match = Saves(run);
        var (moves, opponent) = (player.Moves.Count, MatchPlayer.Service<AvatarsProvider>().BotIndex);

        FifthMode.Begin(run, FifthMode.Level(7, Easy));
        Assert.Equal(
            ($"{FifthMode.Title} · Mate wins", Easy),
            (run.Find<Label>("Versus/Level").Text, player.Game.ChessPosition.FEN)
        );
        run.ComparePicture("level-phone-short-en");
        // The level made with the number 7 is played against opponent 6, and the same 6 is
        // expected in the outcome of the round below.
        Assert.Equal(6, MatchPlayer.Service<GameManager>().Match!.Opponent);
        player.Move();
        run.Until(() => player.MayMove || player.IsOver);
        var begun = player.Moves.Count;
        player.Leave();
        run.Restart();
        run.Until(() => run.Scene == "Menu");

        var (rounds, levels) = Listen();
        // The level now has another position, as in a newer pack. The saved game must keep its own.
        var level = FifthMode.Level(7, MateInOne);
        FifthMode.Begin(run, level);
        // An equal number of moves shows that the saved game goes on. A level begun afresh from
        // MateInOne would have no moves yet.
        Assert.Equal(begun, player.Moves.Count);
        // The level is begun but not won. The last test shows 0.05 for a level without a capture,
        // and a win gives 1, as checked below.
        Assert.InRange(level.LevelProgress, 0.05f, 0.9f);
        player.PlayRound();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        run.ComparePicture("level-won-phone-short-en");
        Assert.Equal((1f, true), (level.LevelProgress, level.LevelTime1S > 0));
        Assert.Equal(
            [(FifthMode.Mode, KivoChessGameWinner.Player, 6, true)],
            rounds.Select(static round => (round.Mode, round.Winner, round.Opponent, round.IsLevel))
        );
        Assert.Equal([(level, true)], levels.Select(static ended => (ended.Level, ended.IsWon)));
        Assert.False(run.Find<Node>("Content/Main").Active);

        run.Tap("Content/Next");
        run.Until(() => run.Scene == "Menu");
        // File names and contents are both compared, so a match or round file that the level had
        // added, deleted or rewritten would fail here.
        Assert.Equal(match, Saves(run));
        player.StartFromMenu("Continue");
        // The continued match must also have its own bot again, not the opponent of the level.
        Assert.Equal((moves, opponent), (player.Moves.Count, MatchPlayer.Service<GameManager>().Match!.BotAvatarId));
    }

    [Fact]
    public void A_drawn_level_is_lost_and_can_be_repeated_at_once()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var (rounds, levels) = Listen();
        var level = FifthMode.Level(1, StalemateInOne);
        FifthMode.Begin(run, level);
        var player = new MatchPlayer(run);
        player.Move(new(ChessSquare.G5, ChessSquare.G6));
        player.Confirm();
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(3);
        // A draw gives no partial progress: it has no winner, counts as not won and leaves 0.
        // Single also fails if an event was raised twice.
        Assert.Equal(
            (0f, false, KivoChessGameWinner.None, 1),
            (level.LevelProgress, levels.Single().IsWon, rounds.Single().Winner, rounds.Single().PlayerMovesCount)
        );
        run.ComparePicture("level-drawn-phone-short-en");
        // After a win this button led to the menu. After a draw it starts the level again, without
        // any moves.
        run.Tap("Content/Next");
        run.Until(() => run.Scene == "Game" && player.MayMove);
        Assert.Empty(player.Moves);
    }

    /// <summary>Most of this level's progress depends on the capture of its only pawn.</summary>
    [Fact]
    public void An_unconfirmed_capture_does_not_count_as_progress()
    {
        using var run = MatchPlayer.Start();
        var level = FifthMode.Level(1, "7k/8/3p4/3P4/1Q6/8/8/4K3 w - - 0 1");
        FifthMode.Begin(run, level);
        var player = new MatchPlayer(run);
        // A quiet move first. Black's pawn on d6 is blocked by the one on d5, so Black can only
        // answer with the king, and the capture b4-d6 stays possible.
        player.Move(new(ChessSquare.E1, ChessSquare.E2));
        player.Confirm();
        run.Until(() => player.Game.MoveCount == 2 && player.MayMove);
        player.Move(new(ChessSquare.B4, ChessSquare.D6));
        run.Until(() => MatchPlayer.IsToConfirm);
        // Leaves while the capture still waits for its confirmation. If it counted, the progress
        // would be well above the 0.05 expected here.
        player.Leave();
        Assert.Equal(0.05f, level.LevelProgress);
    }

    private static (List<RoundOutcome> Rounds, List<LevelOutcome> Levels) Listen()
    {
        // The lists are returned empty and filled later by the events, so a test can hold them
        // before it plays.
        var (rounds, levels) = (new List<RoundOutcome>(), new List<LevelOutcome>());
        var manager = MatchPlayer.Service<GameManager>();
        manager.RoundFinished += rounds.Add;
        manager.LevelFinished += levels.Add;
        return (rounds, levels);
    }

    /// <summary>Returns the content of all saved matches and rounds, by file.</summary>
    private static Dictionary<string, string> Saves(TestRun run)
    {
        run.World.Files.Finish();
        // The other files in the folder are ignored, so a level may write its own. The bytes
        // become hex strings, which compare by content and can be read in a failure message.
        return Directory
            .GetFiles(Path.Combine(run.World.Files.Data, "save"))
            .Where(static path =>
                Path.GetFileName(path) is var name
                && (
                    name.StartsWith("game_save", StringComparison.Ordinal)
                    || name.StartsWith("match_save", StringComparison.Ordinal)
                )
            )
            .ToDictionary(
                static path => Path.GetFileName(path),
                static path => Convert.ToHexString(File.ReadAllBytes(path))
            );
    }
}
