/*
 * Plays short rounds from chosen positions and checks marks, input states, saves and the order of
 * events. Most tests use the Start overload below, whose scripted opponent makes the replies
 * predictable; tests of loading, the tutorial and the clock start a ChessGameAI. Taps only begin a
 * move: Settle lets the board come to rest, while Frames stops at a point within the turn. Events
 * are collected as texts in Calls, so an exact comparison also proves that nothing happened twice.
 */
using KivoChess.Chess;
using static KivoChess.Chess.ChessSquare;

namespace KivoChess.Game.Tests;

public class KivoChessGameGUITests : BoardTest
{
    /// <summary>
    /// The knight on e2 stands between the rook on e8 and its own king on e1.
    /// </summary>
    private const string PinnedKnight = "4r2k/8/8/8/8/8/4N3/4K3 w - - 0 1";

    private void Start(string fen, Func<ChessGame, ChessMove?>? answer = null) =>
        Start(new ScriptedOpponent(answer ?? FirstMove, fen));

    /// <summary>
    /// Fails if there is no legal move, so positions that are already over must not reach it.
    /// </summary>
    private static ChessMove? FirstMove(ChessGame game) => game.AllAvailableMoves()[0];

    [Fact]
    public void A_selected_piece_shows_its_destinations_and_a_second_tap_ends_the_selection()
    {
        Start("7k/8/8/8/8/8/4P3/K7 w - - 0 1");

        Tap(E2);
        Assert.Equal("e2", Marks.Shown);
        // Sorted, because the order in which destinations are marked does not matter.
        Assert.Equal([E3, E4], Marks.Destinations.Order());

        Tap(E2);
        Assert.Equal(("", GameInputState.Idle), (Marks.Shown, Input.State));
        // The king on h8 belongs to the opponent, so the tap selects nothing.
        Tap(H8);
        Assert.Equal(GameInputState.Idle, Input.State);
    }

    /// <summary>
    /// The explanation holds a square and whether the king is already in check. For the pinned
    /// knight it is the destination c3, for the pawn it is the square e1 of the checked king. A
    /// move that the piece could never make gets no explanation.
    /// </summary>
    [Theory]
    [InlineData(PinnedKnight, E2, C3, "king c3 False")] // the knight must not move, because it protects the king
    [InlineData(PinnedKnight, E2, E4, null)] // a knight cannot move like this
    // The king is in check, and the pawn cannot help.
    [InlineData("4r2k/8/8/8/8/8/P7/4K3 w - - 0 1", A2, A3, "king e1 True")]
    public void A_move_that_is_impossible_because_of_the_king_is_explained(
        string fen,
        ChessSquare from,
        ChessSquare to,
        string? explanation
    )
    {
        Start(fen);

        Tap(from, to);

        // Null if nothing was explained, and an exception if there was more than one call.
        Assert.Equal(explanation, Calls.SingleOrDefault());
        Assert.Equal(("", GameInputState.Idle, 0), (Marks.Shown, Input.State, Game.MoveCount));
    }

    [Fact]
    public void A_tap_on_the_pawn_captures_it_en_passant()
    {
        Start("7k/8/8/3pP3/8/8/8/K7 w - d6 0 1");

        // The pawn itself stands on d5, but the capturing move ends on d6. A tap on either must
        // mean the same move.
        Tap(E5, D5);
        Assert.Empty(Calls); // the captured pawn disappears only after the animation
        Settle();

        Assert.True(Game.Board[D6] is { IsPawn: true });
        Assert.Equal(["captured Black Pawn"], Calls);
        CheckAgreement();
    }

    [Fact]
    public void A_move_confirmed_during_its_animation_is_saved_before_its_check_is_announced()
    {
        Confirming = true;
        Start("4k3/8/8/8/8/8/8/K6R w - - 0 1");
        Tap(H1, H8);
        // Comes while the rook is still moving, so the board must remember the confirmation until
        // the animation is over.
        Confirm.ConfirmMove();
        Frames(6);
        Assert.Equal(["player's check"], Calls);
        // One move means that the check is announced after the player's move is saved and before
        // the reply is.
        Assert.Single(Saves.LoadGame()!.Moves);
    }

    [Fact]
    public void A_move_is_made_only_after_its_confirmation()
    {
        Confirming = true;
        Start("4k3/8/8/8/8/8/8/K6R w - - 0 1");
        Tap(H1, H8);
        Settle();
        Assert.True(Confirm.IsMoveConfirmRequested);
        Assert.Equal(["player's check"], Calls);
        // A save at this point must not contain the move, although the board already shows it.
        Board.SaveGame();
        Assert.Empty(Saves.LoadGame()!.Moves);

        Confirm.RejectMove();
        // The rejection has used up the request, so this confirmation must not bring the move
        // back.
        Confirm.ConfirmMove();
        CheckAgreement();
        Assert.Equal((0, GameInputState.Idle), (Game.MoveCount, Input.State));

        Tap(H1, H8);
        Settle();
        Assert.Equal(["player's check"], Calls); // the check is not announced again
        Confirm.ConfirmMove();
        Settle();
        // The rook's move and the opponent's reply.
        Assert.Equal(2, Saves.LoadGame()!.Moves.Count);
        CheckAgreement();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Confirmations_can_be_switched_while_a_move_is_shown(bool before)
    {
        Confirming = before;
        Start("4k3/8/8/8/8/8/8/K6R w - - 0 1");

        Tap(H1, H7);
        Frames();
        // Switched while the rook moves. The setting at the end of the animation counts: with
        // before = true the move goes on by itself, with before = false the test confirms it.
        Confirming = !before;
        Settle();
        if (Confirming)
            Confirm.ConfirmMove();
        Settle();

        Assert.Equal(2, Game.MoveCount);
        CheckAgreement();
    }

    [Fact]
    public void Switching_confirmations_off_confirms_a_waiting_move()
    {
        Confirming = true;
        Start("4k3/8/8/8/8/8/8/K6R w - - 0 1");
        Tap(H1, H7);
        Settle();

        Confirming = false;
        // Tells the board about the changed setting. The waiting move must then go on without
        // ConfirmMove.
        Board.UpdateConfirm();
        Settle();

        Assert.Equal(2, Game.MoveCount);
    }

    /// <summary>
    /// On a8 the rook gives check, and the king on g6 covers g7 and h7. On f7 the queen takes g8
    /// away as well but gives no check, so the same king is stalemated.
    /// </summary>
    [Theory]
    [InlineData("7k/8/6K1/8/8/8/8/R7 w - - 0 1", A1, A8, "player's mate", "win Checkmate")]
    [InlineData("7k/8/6K1/8/8/8/5Q2/8 w - - 0 1", F2, F7, "draw", "draw Stalemate")]
    public void A_round_ends_once_and_input_stays_locked_until_the_result_is_shown(
        string fen,
        ChessSquare from,
        ChessSquare to,
        string animation,
        string end
    )
    {
        Start(fen);

        Tap(from, to);
        Frames(7);
        Assert.True(Host.IsLocked);
        Settle();
        // Gives a second result time to appear, which the exact list below would reveal.
        Frames(100);

        Assert.Equal([animation, end], Calls);
    }

    /// <summary>
    /// Covers both sides to move, because the round must end before the opponent searches or the
    /// player taps.
    /// </summary>
    [Theory]
    [InlineData("k7/2Q5/1K6/8/8/8/8/8 b - - 0 1", "draw Stalemate")]
    [InlineData("K7/2q5/1k6/8/8/8/8/8 w - - 0 1", "draw Stalemate")]
    [InlineData("k7/1Q6/1K6/8/8/8/8/8 b - - 0 1", "win Checkmate")]
    public void A_position_without_legal_moves_ends_the_round_at_once(string fen, string end)
    {
        Start(fen);
        Settle();
        Assert.Equal(end, Calls[^1]);
    }

    /// <summary>
    /// Each row names the player's move, the scripted reply and the expected calls. In the second
    /// row the knight takes the pawn on f6, in the third the rook gives check on b8.
    /// </summary>
    [Theory]
    [InlineData("6nk/p7/8/8/8/8/8/K7 w - - 0 1", A1, A2, G8, F6, "message,ad")]
    [InlineData("6nk/p7/5P2/8/8/8/8/K7 w - - 0 1", A1, A2, G8, F6, "captured White Pawn")] // no ad before a capture
    [InlineData("7k/8/8/8/8/8/8/KR6 w - - 0 1", B1, B8, H8, H7, "")] // no ad while the opponent is in check
    public void An_ad_appears_between_moves_but_not_before_a_capture_or_after_a_check(
        string fen,
        ChessSquare from,
        ChessSquare to,
        ChessSquare answerFrom,
        ChessSquare answerTo,
        string calls
    )
    {
        Host.IsAdDue = true;
        Host.ShouldAnnounceAd = true;
        // Ends twice on purpose. The reply must still be played only once.
        Host.Ad = end =>
        {
            end();
            end();
        };
        Start(fen, _ => new(answerFrom, answerTo));

        Tap(from, to);
        Settle();

        Assert.Equal(calls, string.Join(',', Calls));
        Assert.Equal(new ChessMove(answerFrom, answerTo), Game.LastMove!.Value.Move);
    }

    [Fact]
    public void A_saved_round_continues_and_all_its_moves_can_be_undone()
    {
        var played = ChessGame.FromAlgebraicNotation(PublishedGameTests.AllSpecialMoves).MoveHistory;

        // Loads the round as a save would, as bare moves with their promotion types. The equal
        // history below shows that everything else is worked out again.
        Start(new ChessGameAI(new(8)), played.Select(done => new SerializedMove(done.Move, done.PromotionType)));
        CheckAgreement();
        Assert.Equal(played, Game.MoveHistory);
        Assert.Empty(Calls);

        // UndoButton returns null once no move is left. Saving after each step lets CheckAgreement
        // compare the save too.
        while (Board.UndoButton() is not null)
        {
            Board.SaveGame();
            CheckAgreement();
        }
        Assert.Equal(new ChessPosition().FEN, Game.ChessPosition.FEN);
        // The captures are hxg5, gxh6, dxe3, hxg8, exf2, fxg1 and Rxg1, which makes seven.
        Assert.Equal(7, Calls.Count); // one call for each captured piece that has returned
    }

    [Fact]
    public void A_damaged_save_continues_from_its_last_legal_move()
    {
        // The raw value 200 lies outside the 64 squares. The move before it is kept, and the
        // damage is reported exactly once.
        Start(new ChessGameAI(new(8)), new(new(E2, E4), 0), new() { StartRawValue = 200 }, new(new(E7, E5), 0));

        Settle();

        CheckAgreement();
        Assert.Equal(2, Game.MoveCount);
        Assert.StartsWith("The saved move ", Problems.Single());
    }

    [Fact]
    public void The_opponent_plays_its_prepared_moves_in_the_tutorial_and_nothing_is_saved()
    {
        // Must be set before the start, so that the round begins as a lesson.
        Tutorial.TutorialCompleted = false;
        var opponentMoved = 0;
        Board.OpponentMoved += () => opponentMoved++;
        Start(new ChessGameAI(new(6)));

        Tap(E2, E4);
        Settle();

        Assert.Equal(new ChessMove(D7, D5), Game.LastMove!.Value.Move);
        Assert.Equal(1, opponentMoved);
        Assert.False(Saves.HaveGame);
    }

    [Fact]
    public void The_clock_of_the_round_counts_whole_seconds()
    {
        Start(new ChessGameAI(new(8)));
        // A frame lasts a tenth of a second here: 956 frames are 95.6 seconds, and the fraction is
        // dropped.
        Frames(956);
        Assert.Equal(95, Round.TimeInSeconds);
    }
}
