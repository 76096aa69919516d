/*
 * Injects exceptions, missing answers and a change of scene into a running round, then checks that
 * the board recovers. Run.ExpectError names an error text before the fault can occur, and the
 * failing hooks are set before the tap that triggers them. The tests of the search, the animations
 * and the listeners share PlayTwoTurns, which proves that the round goes on. The others need a
 * special position or moment, so they tap for themselves and check the lock or the board directly.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Makes everything around the board fail. Locks must still be released, and the round must continue.
/// </summary>
public class KivoChessGameGUIFailureTests : BoardTest
{
    /// <summary>
    /// Illegal in every position, because no king can cross seven ranks in one move.
    /// </summary>
    private static readonly ChessMove _kingCapturesKing = new(ChessSquare.E8, ChessSquare.E1);

    /// <summary>
    /// "has no move" has no case of its own in the search below. It falls through to the null at
    /// the end.
    /// </summary>
    public static TheoryData<string> Failures => ["throws", "has no move", "moves illegally", "never answers"];

    [Theory]
    [MemberData(nameof(Failures))]
    public void If_the_search_fails_the_opponent_still_moves(string failure)
    {
        var never = new ManualResetEventSlim();
        // Without book moves the first replies must come from the search, so the failure is really
        // reached.
        Board.MaxBookHalfMoves = 0;
        // The board gives up on the search at once, and the test need not wait in real time.
        if (failure == "never answers")
            Board.SearchTimeout = TimeSpan.Zero;
        else if (failure == "throws")
            Run.ExpectError("no idea");
        Start(
            new ScriptedOpponent(_ =>
            {
                switch (failure)
                {
                    case "throws":
                        throw new InvalidOperationException("no idea");
                    case "moves illegally":
                        return _kingCapturesKing;
                    case "never answers":
                        // Must come before the wait, because this thread gets no further until the
                        // test ends.
                        TestRun.ReportUnansweredRequest();
                        never.Wait();
                        break;
                }
                return null;
            })
        );

        PlayTwoTurns();

        // All four failures must lead to the same report, whatever the search did wrong.
        Assert.Contains(Problems, problem =>
            problem.StartsWith("The search found no legal move", StringComparison.Ordinal)
        );
        // Releases the threads that still wait in the scripted search.
        never.Set();
    }

    [Theory]
    [InlineData("throws")]
    [InlineData("never ends")]
    [InlineData("ends twice")]
    public void A_failed_animation_does_not_stop_the_round(string failure)
    {
        if (failure == "throws")
            Run.ExpectError("no picture");
        else if (failure == "never ends")
            Run.ExpectError("An animation did not end in time");
        // Replaces every animation. The board learns only through the end callback that one is
        // over, so returning without calling it leaves the animation open.
        Animations.Instead = end =>
        {
            if (failure == "throws")
                throw new InvalidOperationException("no picture");
            if (failure == "never ends")
                return;
            end();
            end();
        };
        Start(new ChessGameAI(new(8)));

        PlayTwoTurns();

        // A second end must be ignored without a report, while the other two failures must leave
        // at least one problem.
        Assert.Equal(failure == "ends twice", Problems.Count == 0);
    }

    [Fact]
    public void Failures_of_listeners_marks_and_saves_do_not_stop_the_round()
    {
        foreach (var expected in new[] { "not today", "nor tomorrow", "nor ever" })
            Run.ExpectError(expected);
        // Marks and host share one delegate, so a single expected text covers both.
        Marks.Failing = Host.Failing = () => throw new InvalidOperationException("not today");
        Board.MovePlayed += _ => throw new InvalidOperationException("nor tomorrow");
        Board.OpponentMoved += () => throw new InvalidOperationException("nor ever");
        Start(new ChessGameAI(new(8)));

        PlayTwoTurns();

        Assert.All(Problems, problem => Assert.StartsWith("InvalidOperationException", problem));
    }

    [Fact]
    public void If_the_promotion_popup_fails_the_pawn_becomes_a_queen()
    {
        Run.ExpectError("no window");
        Board.OnPromotion += _ => throw new InvalidOperationException("no window");
        Start(new ChessGameAI(new(8), ChessPosition.FromFEN("7k/P7/8/8/8/8/8/K7 w - - 0 1")));

        // The listener throws before any piece is chosen, so the board must choose the queen
        // itself.
        Tap(ChessSquare.A7, ChessSquare.A8);
        Settle();

        Assert.True(Game.Board[ChessSquare.A8] is { IsQueen: true });
        CheckAgreement();
    }

    [Fact]
    public void If_the_result_cannot_be_shown_the_player_can_leave()
    {
        Run.ExpectError("no window");
        Run.ExpectError("no record");
        Board.OnWin += _ => throw new InvalidOperationException("no window");
        // The queen reaches g7 next to the king on h8 and is protected by the king on g6, which is
        // checkmate.
        Start(new ChessGameAI(new(8), ChessPosition.FromFEN("7k/1Q6/6K1/8/8/8/8/8 w - - 0 1")));

        // Set only after the start, so that the round begins normally and the failure hits its
        // end.
        Host.Failing = () => throw new InvalidOperationException("no record");
        Tap(ChessSquare.B7, ChessSquare.G7);
        Settle();

        Assert.False(Host.IsLocked);
    }

    [Fact]
    public void A_change_of_scene_releases_the_lock_of_the_opponents_turn()
    {
        Start(new ChessGameAI(new(8)));
        Tap(ChessSquare.E2, ChessSquare.E4);
        Frames(6);
        // Makes sure that the scene really changes in the middle of the opponent's turn.
        Assert.True(Board.IsAiMoving && Host.IsLocked);

        Board.Node.Destroy();
        Frames(100);

        Assert.False(Host.IsLocked);
        // Only the player's move counts. The opponent's answer must not arrive after the board is
        // gone.
        Assert.Equal(1, Game.MoveCount);
    }

    /// <summary>
    /// Plays a2-a3 and h2-h3 and expects an answer to each, which makes four half-moves. Both moves
    /// are legal whatever the opponent does, as one reply from the first position can neither reach
    /// h3 nor give check. Use it only with the normal first position.
    /// </summary>
    private void PlayTwoTurns()
    {
        foreach (var (from, to) in new[] { (ChessSquare.A2, ChessSquare.A3), (ChessSquare.H2, ChessSquare.H3) })
        {
            Settle();
            CheckAgreement();
            Tap(from, to);
        }
        Settle();
        CheckAgreement();
        Assert.Equal(4, Game.MoveCount);
        Assert.False(Host.IsLocked);
        Assert.False(Marks.IsThinking);
    }
}
