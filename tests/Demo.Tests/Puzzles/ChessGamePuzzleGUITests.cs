/*
 * Solves, replays, creates and damages puzzles through the screen. Choose picks an entry of the
 * level list, where entry 0 is free play and entry n is level n, and the start button then begins
 * it. To know the right moves, the solving test keeps a second ChessGamePuzzle of the same level,
 * which must advance in step with the scene. Play and Mates act on that second game alone.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo.Tests;

public class ChessGamePuzzleGUITests
{
    public static TheoryData<int> All => [.. Enumerable.Range(1, 10)];

    [Theory]
    [MemberData(nameof(All))]
    public void Every_puzzle_is_solved_by_its_line_and_by_nothing_else(int number)
    {
        using var table = new Table("Puzzles");
        Choose(table, number);
        table.Tap("Menu/Start");
        var line = new XMLHelper(table.Run.World).Load(new(number));
        var game = new ChessGamePuzzle(new(number), line);
        while (game.NextMove is { } expected)
        {
            Assert.False(table.IsVisible("News/Passed"));
            var before = table.Pieces;
            // An earlier mate would solve the puzzle as well, so the wrong move must be legal, not
            // the expected one and not a mate.
            var other = game.AllAvailableMoves().First(move => move != expected.Move && !Mates(game, move));
            table.Move($"{other}".ToLowerInvariant());
            // A promotion is refused only once a piece has been picked, so the tint is checked
            // just for other moves. The two squares are sorted because TintedSquares lists them in
            // board order.
            if (table.IsVisible("Board/Promotion"))
                table.Tap("Row/Queen");
            else
                Assert.Equal(
                    string.Join(' ', new[] { other.Start, other.End }.Order().Select(square => square.Name)),
                    table.TintedSquares(TileTints.Refused)
                );
            Assert.Equal(before, table.Pieces);

            table.Move($"{expected.Move}".ToLowerInvariant());
            if (table.IsVisible("Board/Promotion"))
                table.Tap($"Row/{expected.PromotionType}");
            // The first call repeats the player's move and the second the reply, which the scene
            // plays by itself. After the last move there is nothing left to play, and the call
            // does nothing.
            Play(game);
            Play(game);
        }
        Assert.Equal($"Level{number}", table.Text("News/Passed/Text"));
        Assert.Equal(
            game.ChessGameFinish?.Description ?? "",
            table.IsVisible("Board/Finished") ? table.Text("Board/Finished/Text") : ""
        );
        Assert.False(table.IsEnabled("State/Next"));
    }

    private static void Play(ChessGamePuzzle game)
    {
        if (game.NextMove is { } move)
            game.ExecuteUncheckedMoveWithFinishedCheck(move.Move, move.PromotionType);
    }

    /// <summary>
    /// Tries the move on the game and takes it back, so the game is unchanged afterwards. The
    /// result must be read before the undo.
    /// </summary>
    private static bool Mates(ChessGame game, ChessMove move)
    {
        game.ExecuteLegalMoveWithFinishedCheck(move, ChessPieceType.Queen);
        var mates = game.HasGameFinished;
        game.UndoMove();
        return mates;
    }

    [Fact]
    public void The_next_move_is_played_for_either_side_and_can_be_undone_and_played_again()
    {
        using var table = new Table("Puzzles");
        Choose(table, 2);
        table.Tap("Menu/Start");
        List<string> seen = [table.Pieces];
        while (table.IsEnabled("State/Next"))
        {
            table.Tap("State/Next");
            seen.Add(table.Pieces);
        }
        // Level 2 has three moves, which give four different positions including the start.
        Assert.Equal((4, 4), (seen.Count, seen.Distinct().Count()));
        for (var i = 2; i >= 0; i--)
        {
            table.Run.Press(Key.Left);
            Assert.Equal(seen[i], table.Pieces);
        }
        for (var i = 1; i < 4; i++)
            table.Run.Press(Key.Right);
        Assert.True(table.IsVisible("News/Passed"));
        // One more press at the end of the line must change nothing.
        table.Run.Press(Key.Right);
        Assert.Equal(seen[^1], table.Pieces);
        table.Tap("First/Restart");
        Assert.Equal(seen[0], table.Pieces);
        Assert.False(table.IsVisible("News/Passed"));
    }

    [Fact]
    public void Moves_in_free_play_can_be_saved_as_a_puzzle_in_the_list()
    {
        using var table = new Table("Puzzles");
        Choose(table, 0);
        table.Tap("Menu/Start");
        Assert.False(table.IsEnabled("Play/Create"));
        table.Move("f2f3 e7e5 g2g4 d8h4");
        table.Tap("Play/Create");
        // Ten levels exist, so the new one gets number 11. Black mates with his second move, hence
        // the 2.
        Assert.Equal("Level 11: Mate in 2", table.Text("Message/Text"));
        Assert.False(table.IsEnabled("Play/Create"));

        // After a restart the level can only come from its saved file.
        table.Restart("Puzzles");
        Choose(table, 11);
        table.Tap("Menu/Start");
        // Only White's moves are dragged; the scene answers with e7e5 and the mating d8h4.
        table.Move("f2f3 g2g4");
        Assert.Equal("Level11", table.Text("News/Passed/Text"));
        Assert.Equal("Won by black", table.Text("Board/Finished/Text"));
    }

    /// <summary>
    /// The files fail in different ways: no positions, XML that breaks off, and two positions that
    /// no move connects, as the white king cannot get from a1 to h1 at once.
    /// </summary>
    [Theory]
    [InlineData("<PuzzleLevel><BoardPositions/></PuzzleLevel>", "Level is empty")]
    [InlineData("<PuzzleLevel>", "Unexpected end")]
    [InlineData(
        "<PuzzleLevel><BoardPositions><Position><FENorEPD>7k/8/8/8/8/8/8/K7 w - - 0 1</FENorEPD></Position>"
            + "<Position><FENorEPD>7k/8/8/8/8/8/8/7K b - -</FENorEPD></Position></BoardPositions></PuzzleLevel>",
        "current EPD"
    )]
    public void A_damaged_puzzle_leaves_the_scene_in_its_menu(string file, string problem)
    {
        // The file is written before the tool opens, so that the list already offers it as entry
        // 11.
        using var table = new Table("Puzzles", world =>
            world.Files.Write("demo/PuzzleLevel/Level11.xml", System.Text.Encoding.UTF8.GetBytes(file))
        );
        Choose(table, 11);
        table.Run.ExpectError(problem);
        table.Tap("Menu/Start");
        Assert.True(table.IsVisible("Controls/Menu"));
        Assert.Equal("Damaged puzzle", table.Text("Board/Finished/Text"));
        Assert.True(table.IsVisible("Board/Finished"));
        // A sound level must start after the failed one and clear its message.
        Choose(table, 1);
        table.Tap("Menu/Start");
        Assert.True(table.IsVisible("Controls/Game"));
        Assert.False(table.IsVisible("Board/Finished"));
    }

    private static void Choose(Table table, int entry)
    {
        table.Tap("Choice/Level");
        table.Run.Tap(table.Run.Find<Node>("Card/View/Rows").Children[entry]);
        table.Run.Frames(1);
    }
}
