/*
 * Drives the scene of recorded games with simulated taps, keys and drags, then reads the result
 * back from the nodes on screen. A test opens its own Table, and Rows turns one of the two move
 * lists into text rows whose IsCurrent flag shows where the player stands. The board is compared
 * as a string of pieces, so positions noted on the way back can be checked again on the way
 * forward. Changes that the scene handles over time are followed by a few frames before anything
 * is read.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo.Tests;

public class ChessGamePgnPlayerGUITests
{
    [Theory]
    [InlineData("Morphy")]
    [InlineData("Capablanca")]
    public void Every_game_can_be_stepped_through_to_its_end_and_back(string collection)
    {
        using var table = new Table("Player");
        table.Tap($"Menu/{collection}");
        var games = table.Run.Find<DropDownList>("Choice/Games");
        Assert.True(games.Options.Count >= 10);
        for (var game = 0; game < games.Options.Count; game++)
        {
            games.Value = game;
            table.Run.Frames(2);
            // A chosen game opens at its last move, so this is the final position, and the row
            // count is the number of half-moves.
            var (moves, end) = (Rows(table, "Moves").Count, table.Pieces);
            Assert.True(Rows(table, "Moves")[^1].IsCurrent);
            List<string> seen = [end];
            while (table.IsEnabled("Row/Previous"))
            {
                table.Run.Press(Key.Left);
                seen.Add(table.Pieces);
            }
            // Previous is disabled at the first move, not before it. A game with 40 rows therefore
            // allows 39 steps back, which with the end position make 40 entries.
            Assert.Equal(moves, seen.Count);
            Assert.True(Rows(table, "Moves")[0].IsCurrent);
            // The last entry is already on the board, so the replay starts at the one before it
            // and runs towards the end position at index 0.
            for (var i = seen.Count - 2; i >= 0; i--)
            {
                table.Run.Press(Key.Right);
                Assert.Equal(seen[i], table.Pieces);
            }
            Assert.False(table.IsEnabled("Row/Next"));
        }
    }

    [Fact]
    public void Own_moves_form_a_variation_that_can_be_shortened_saved_and_played_again()
    {
        using var table = new Table("Player");
        table.Tap("Menu/Morphy");
        Go(table, "Moves", 2); // goes to the position after 2.Nf3
        // The variation lists the game move it branches from as its first row, which is why Nf3
        // stands before the three moves played here.
        table.Move("b8c6 f1c4 f8c5");
        Assert.Equal("Nf3 Nc6 Bc4 Bc5", SideLine(table));
        // Row 2 is Bc4. A move played from there replaces the rest of the variation, so Bc5 gives
        // way to Nf6.
        Go(table, "SideLine", 2);
        table.Move("g8f6");
        Assert.Equal("Nf3 Nc6 Bc4 Nf6", SideLine(table));
        table.Tap("Row/Save");
        var variants = table.Run.Find<DropDownList>("Choice/Variants");
        Assert.Equal(["Variant 1", "Select"], variants.Options);
        var end = table.Pieces;

        // Goes back through the variation into the game, then continues with the game's moves.
        for (var i = 0; i < 3; i++)
            table.Tap("Row/Previous");
        // The steps from Nf6 lead to Bc4, Nc6 and Nf3, and Nf3 is row 2 of the game itself.
        Assert.True(Rows(table, "Moves")[2].IsCurrent);
        table.Tap("Row/Next");
        Assert.True(Rows(table, "Moves")[3].IsCurrent);
        table.Move("f1b5");
        Assert.Equal("d6 Bb5+", SideLine(table));
        table.Tap("Row/Save");
        // The number is the index of the chosen option: saving selects the new variant, here index
        // 1.
        Assert.Equal("Variant 1, Variant 2, Select: 1", $"{string.Join(", ", variants.Options)}: {variants.Value}");

        variants.Value = 0;
        table.Run.Frames(2);
        Assert.Equal(("Nf3 Nc6 Bc4 Nf6", end), (SideLine(table), table.Pieces));

        table.Run.Find<DropDownList>("Choice/Games").Value = 1;
        // Variants belong to one game, so choosing another leaves only the entry without a
        // variant.
        Assert.Equal(["Select"], variants.Options);
        table.Tap("Steps/Other");
        // Pieces are letters and empty tiles are dots, so a string without letters means an empty
        // board.
        Assert.DoesNotContain(table.Pieces, char.IsLetter);
        table.Tap("Menu/Capablanca");
        Assert.Contains(
            "Marshall",
            table.Text("Games/Face/Text") + table.Run.Find<DropDownList>("Choice/Games").Options[0]
        );
    }

    [Fact]
    public void An_open_list_closes_when_the_window_is_resized_because_its_button_moves()
    {
        using var table = new Table("Player");
        table.Tap("Menu/Morphy");
        foreach (var width in (int[])[1600, 960])
        {
            table.Tap("Choice/Games");
            Assert.Single(table.Run.World.All<OpenList>());
            table.Run.Resize(width, 900);
            Assert.Empty(table.Run.World.All<OpenList>());
        }
    }

    [Fact]
    public void A_damaged_game_is_shown_up_to_its_last_valid_move()
    {
        // This runs before the tool opens, so the menu entry still called Morphy leads to the
        // damaged collection.
        using var table = new Table("Player", world =>
            Fields.Set(
                world.Assets.Load<Node>("demo/pgnplayer").Get<ChessGamePgnPlayerGUI>()!,
                "collections",
                (string[])["Damaged", "Capablanca"]
            )
        );
        table.Run.ExpectError("Invalid fen");
        table.Run.ExpectError("line 12: 'Qh5' cannot be played here");
        table.Tap("Menu/Morphy");
        var start = table.Pieces;
        var games = table.Run.Find<DropDownList>("Choice/Games");
        List<string> shown = [];
        // The order reaches games from both damaged and intact ones, so rows or messages left over
        // from the game before would show. Games 0 and 2 are damaged, game 1 merely has no moves,
        // and game 3 is intact.
        foreach (var game in (int[])[0, 3, 1, 2, 0, 3])
        {
            games.Value = game;
            table.Run.Frames(2);
            var rows = Rows(table, "Moves");
            shown.Add(string.Join(' ', rows.Select(static row => row.Text)));
            Assert.Equal(
                game is 0 or 2,
                table.IsVisible("Board/Finished")
                    && table.Text("Board/Finished/Text").StartsWith("Damaged", StringComparison.Ordinal)
            );
            Assert.Equal(rows.Count == 0, table.Pieces == start);
            Assert.True(rows.Count == 0 || rows[^1].IsCurrent);
        }
        Assert.Equal(["", "d4 d5", "", "e4 e5 Nf3 Nc6", "", "d4 d5"], shown);
    }

    [Fact]
    public void The_current_move_stays_visible_when_the_window_shrinks()
    {
        using var table = new Table("Player");
        table.Tap("Menu/Morphy");
        // The first shrink happens with the last row current, the second with a row ten moves
        // earlier, so both the end and an inner part of the list are covered.
        foreach (var (height, back) in ((int, int)[])[(900, 0), (640, 0), (1000, 10), (640, 0)])
        {
            table.Run.Resize(1100, height);
            for (var i = 0; i < back; i++)
                table.Run.Press(Key.Left);
            table.Run.Frames(2);
            var (row, view) = (
                Rows(table, "Moves").Find(static row => row.IsCurrent)!.Box,
                table.Run.Find<Box>("Lists/Moves/List/View")
            );
            // The two boxes have their own coordinates, so the centre of the row goes through
            // world space into that of the view before the comparison.
            var place = System.Numerics.Vector2.Transform(row.Rect.Center, row.ToWorld);
            Assert.True(view.Rect.Contains(view.ToLocal(new(place, 0))), $"Out of sight in a window of {height}");
        }
    }

    /// <summary>
    /// Taps a row, counted from zero in half-moves. The list is scrolled first, and the row is
    /// looked up again after a frame has passed.
    /// </summary>
    private static void Go(Table table, string list, int row)
    {
        Rows(table, list)[row].Node.GetAbove<ScrollArea>()!.Position = new(0, 1);
        table.Run.Frames(1);
        table.Run.Tap(Rows(table, list)[row]);
        table.Run.Frames(1);
    }

    private static string SideLine(Table table) =>
        string.Join(' ', Rows(table, "SideLine").Select(static row => row.Text));

    private static List<TextRow> Rows(Table table, string list) =>
        [.. table.Run.Find<Node>($"Lists/{list}/List/View/Rows").Children.Select(static row => row.Get<TextRow>()!)];
}
