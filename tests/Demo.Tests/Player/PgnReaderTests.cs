/*
 * Feeds text or raw bytes to PgnReader.Read and checks the games and the problems it returns.
 * Moves are compared as one string in a single normal spelling, whatever notation the input uses.
 * They need not be playable, since a text may begin with 1.exd6, so these tests cover notation and
 * not the rules of chess. Where the text is damaged, the moves before the damage must survive and
 * reading must resume at the next game.
 */
using KivoChess.Chess;

namespace KivoChess.Demo.Tests;

public class PgnReaderTests
{
    /// <summary>
    /// Numbers, comments, variations, assessments and results disappear, while the moves get one
    /// spelling: 0-0 becomes O-O, Pd4 becomes d4 and Q:d5 becomes Qxd5. A start square that is
    /// written out stays, so e2-e4 gives e2e4. A letter N after a move is a promotion only where a
    /// pawn reaches the last rank: b8(N) gives b8=N, but ♕d4N gives Qd4.
    /// </summary>
    [Theory]
    [InlineData("1.e4 e5 2.Nf3 Nc6", "e4 e5 Nf3 Nc6")]
    [InlineData("1. e4 e5 2. Nf3 Nc6 *", "e4 e5 Nf3 Nc6")]
    [InlineData("1 e4 1... e5 2.\r\nNf3\rNc6 1/2-1/2", "e4 e5 Nf3 Nc6")]
    [InlineData(
        "1.e4! {the best; or so (they) say\n[at least]} e5?! $4 (1...c5 2.Nf3 (2.c3 {Alapin})) 2.Nf3 ; 2.f4\nNc6",
        "e4 e5 Nf3 Nc6"
    )]
    [InlineData("1.e4 e5 2.Bc4 Nc6 3.Nf3 Bc5 4.0-0 Nf6 5.d3 o-o", "e4 e5 Bc4 Nc6 Nf3 Bc5 O-O Nf6 d3 O-O")]
    [InlineData("1.e2-e4 d7-d5 2.e4xd5 Ng8-f6 3.Pd4 Q:d5", "e2e4 d7d5 e4xd5 Ng8f6 d4 Qxd5")]
    [InlineData("1.exd6e.p. e8Q+ 2.exd6 e.p. e8=q 3.b8(N) a1/R# mate", "exd6 e8=Q+ exd6 e8=Q b8=N a1=R#")]
    [InlineData(
        "1.e4□ e5⩲ 2.Nf3+/- Nc6+- 3.Bb5± a6∞ 4.O-O!?= h6-/+ 5.Bxc6+! bxc6+□ 6.Qh5#!!",
        "e4 e5 Nf3 Nc6 Bb5 a6 O-O h6 Bxc6+ bxc6+ Qh5#"
    )]
    [InlineData("1.e2–e4 e5 2.Nf3 Nc6 3.Bc4 Bc5 4.0–0 ½–½", "e2e4 e5 Nf3 Nc6 Bc4 Bc5 O-O")]
    [InlineData(
        "1.e4 e5 2.♘f3 ♞\uFE0Ec6 3.♗b5 a6 4.♗×c6 d×c6 5.0−0 ♕d4N 6.♘×d4 1−0",
        "e4 e5 Nf3 Nc6 Bb5 a6 Bxc6 dxc6 O-O Qd4 Nxd4"
    )]
    [InlineData("1.e4N e5!N 2.Nf3(N) Nc6 N 3.Bc4+−N Nf6 4.0-0N", "e4 e5 Nf3 Nc6 Bc4 Nf6 O-O")]
    [InlineData("1.e4 {A diagram\n\n[%csl Ge4]\n\n[Diagram]\n\n[see above]} e5", "e4 e5")]
    [InlineData("<!DOCTYPE html>\n<pre>\n1.e4 e5 1-0\n</pre>", "e4 e5")]
    [InlineData("%a line for programs\n1.e4 N e5 +/- 2.Nf3 ...", "e4 e5 Nf3")]
    public void Moves_are_read_in_every_usual_notation(string text, string moves)
    {
        var read = PgnReader.Read(text);
        // Page markup, a lone result or a trailing N must neither be reported nor begin a second
        // game.
        Assert.Empty(read.Problems);
        Assert.Equal(moves, Assert.Single(read.Games).Record.PgnMoves);
    }

    [Fact]
    public void Tags_come_in_any_order_and_form_and_the_last_line_may_be_missing()
    {
        var read = PgnReader.Read(
            """
            [White Elo "2400"] [White "Ann "the rook" Miller"]
            [EventDate "1901.01.01"]
            [Event "Club \"Tower\""]
            [WhiteTitle "GM"]
            [Result 1-0]


            1.e4 e5

            1-0
            [Event "Second"]
            [Starting FEN "7k/8/8/8/8/8/8/K7 b - - 0 1"]
            1...Kg8 0-1
            1.d4 d5
            """
        );
        Assert.Empty(read.Problems);
        // A result in the moves ends a game, so 1.d4 after 0-1 begins a third one although it has
        // no tags.
        Assert.Equal(["e4 e5", "Kg8", "d4 d5"], read.Games.Select(game => game.Record.PgnMoves));
        var first = read.Games[0].Record;
        // Similar names must not be mixed up: EventDate does not fill the date, which stays null,
        // and WhiteTitle does not replace the player. Quotes within a text are kept, with or
        // without a backslash.
        Assert.Equal(
            ("Ann \"the rook\" Miller", "2400", "Club \"Tower\"", "1-0", null),
            (first.PgnWhitePlayer, first.PgnWhiteElo, first.PgnEvent, first.PgnResult, first.PgnDate)
        );
        // The second game has no result tag, so its result comes from the end of its moves.
        Assert.Equal(
            ("7k/8/8/8/8/8/8/K7 b - - 0 1", "0-1"),
            (read.Games[1].Record.PgnStartingFEN, read.Games[1].Record.PgnResult)
        );
    }

    /// <summary>
    /// A line break within a tag counts as a space, and extra spaces in a FEN are removed. A
    /// repeated tag in the same block does not begin a new game, and here the earlier value stays.
    /// </summary>
    [Fact]
    public void Tags_can_be_split_into_two_lines_or_repeated()
    {
        var read = PgnReader.Read(
            """
            [Event "A long name that a mail
            has broken"]
            [Site
            "C:\\"]
            [Round "1"]
            [Event "A long name"]
            [FEN "7k/8/8/8/8/8/8/K7  b -  - 0 1 "]

            1...Kg8

            [Event "Nobody came"]

            [Event "Last"]
            """
        );
        Assert.Empty(read.Problems);
        // An event tag after a blank line begins a new game, even if the one before has no moves.
        Assert.Equal(
            ["A long name that a mail has broken", "Nobody came", "Last"],
            read.Games.Select(game => game["event"])
        );
        var first = read.Games[0];
        Assert.Equal(
            ("C:\\", "1", "7k/8/8/8/8/8/8/K7 b - - 0 1", "Kg8"),
            (first["site"], first["round"], first.Record.PgnStartingFEN, first.Record.PgnMoves)
        );
    }

    [Theory]
    [InlineData("1.e4 e5\n2.Nf9 Nc6", "line 2: '2.Nf9' is not a move", "e4 e5")]
    [InlineData("1.e4\n{never closed\n2.Nf3", "line 2: this comment has no end", "e4")]
    [InlineData("1.e4\ne5 (1...c5\n2.Nf3", "line 2: this variation has no end", "e4 e5")]
    [InlineData("[Event \"x]\n1.e4", "line 1: the text of this tag has no end", "e4")]
    [InlineData("1.e4 -- 2.d4", "line 1: '--' is not a move", "e4")]
    public void Damage_is_reported_with_its_line_and_the_next_game_is_complete(
        string text,
        string problem,
        string moves
    )
    {
        // The blank line and the tag let the reader find the next game, even from within an open
        // comment or variation.
        var read = PgnReader.Read(text + "\n\n[Event \"Next\"]\n\n1.c4 c5 *");
        Assert.Equal([problem], read.Problems);
        Assert.Equal([moves, "c4 c5"], read.Games.Select(game => game.Record.PgnMoves));
    }

    [Fact]
    public void Games_that_the_board_scene_has_saved_can_be_read()
    {
        // The shortest possible mate gives a finished game, whose result is saved as words. The
        // reader must keep such a result although it is not one of the usual scores.
        var game = ChessGame.FromAlgebraicNotation("1.f3 e5 2.g4 Qh4#");
        var text = string.Join(
            '\n',
            PgnText.ToLines(game, ChessColor.Black, new ChessPosition().FEN, new(2026, 3, 9, 15, 4, 0))
        );
        var read = PgnReader.Read(text);
        Assert.Empty(read.Problems);
        var record = Assert.Single(read.Games).Record;
        Assert.Equal(
            ("AI", "???", "f3 e5 g4 Qh4#", new ChessPosition().FEN),
            (record.PgnWhitePlayer, record.PgnWhiteElo, record.PgnMoves, record.PgnStartingFEN)
        );
        Assert.Equal("Won by black", record.PgnResult);
    }

    [Theory]
    [InlineData(65001)]
    [InlineData(1252)]
    [InlineData(1200)]
    [InlineData(1201)]
    public void Files_in_all_usual_encodings_can_be_read(int codePage)
    {
        // .NET offers code page 1252 only through this provider, while the others, UTF-8 and the
        // two byte orders of UTF-16, are built in.
        var encoding =
            codePage == 1252
                ? System.Text.CodePagesEncodingProvider.Instance.GetEncoding(codePage)!
                : System.Text.Encoding.GetEncoding(codePage);
        var file = encoding.GetBytes("[White \"Réti “the wise”\"]\n1.Nf3");
        // Each text is read without and with its byte order mark, so UTF-16 must be recognised by
        // its content too. Code page 1252 has no mark, which makes its two passes equal.
        foreach (
            var begin in (byte[][])
                [
                    [],
                    encoding.GetPreamble(),
                ]
        )
            Assert.Equal(
                ("Réti “the wise”", "Nf3"),
                PgnReader.Read([.. begin, .. file]).Games.Select(game => (game["white"], game.Record.PgnMoves)).Single()
            );
    }

    [Fact]
    public void Random_text_never_causes_an_exception()
    {
        // These are mostly marks that open, close or escape something, so random joins give many
        // unclosed and wrongly nested texts.
        string[] parts =
        [
            "[",
            "]",
            "\"",
            "(",
            ")",
            "{",
            "}",
            ";",
            "%",
            "$1",
            "<",
            ">",
            "\n",
            "\n\n",
            " ",
            "1.",
            "e4",
            "Q",
            "1-0",
            "[Event \"x\"]",
            "\\",
            "…",
            "a",
        ];
        // A fixed seed repeats the same texts in each run. Next(12) gives 0 to 11 parts, so the
        // empty text occurs as well.
        var random = new Random(1);
        for (var i = 0; i < 20_000; i++)
        {
            var text = string.Concat(
                Enumerable.Range(0, random.Next(12)).Select(_ => parts[random.Next(parts.Length)])
            );
            // The text serves as the failure message, so that a failing case can be repeated
            // alone.
            Assert.True(Record.Exception(() => PgnReader.Read(text)) is null, text);
        }
    }
}
