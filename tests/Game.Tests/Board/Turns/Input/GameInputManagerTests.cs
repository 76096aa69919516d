using KivoChess.Chess;
using KivoChess.Engine;
using static KivoChess.Board.GameInputState;

namespace KivoChess.Game.Tests;

public class GameInputManagerTests : BoardTest
{
    [Fact]
    public void The_end_of_a_lock_restores_the_previous_state()
    {
        Start(new ChessGameAI(new(8)));
        var states = new List<GameInputState>();
        Input.GameInputStateChanged += states.Add;

        Tap(ChessSquare.E2);
        Input.Block();
        Input.Block();
        Tap(ChessSquare.E4);
        Input.Unblock();
        Assert.Equal([PieceSelection, Blocked, PieceSelection], states);

        Input.Block();
        Input.ResetToIdle();
        Input.Unblock();
        Input.ResetToIdle();
        Assert.Equal([PieceSelection, Blocked, PieceSelection, Blocked, Idle], states);
    }

    [Fact]
    public void An_answer_is_used_once_and_only_when_the_board_waits_for_it()
    {
        Confirming = true;
        Confirm.MoveConfirmed += () => Calls.Add("event");
        Confirm.SetMovePending();
        Confirm.AddConfirmCallback(() => Calls.Add("lesson"), dropOthers: false);
        Confirm.PlayerActionRequest();
        Confirm.ConfirmMove();
        Confirm.RejectMove();
        Assert.Empty(Calls);

        Confirm.AddConfirmCallback(() => Calls.Add("board"), dropOthers: false);
        Confirm.AddRejectedCallback(() => Calls.Add("old"), dropOthers: true);
        Confirm.AddRejectedCallback(() => Calls.Add("new"), dropOthers: true);
        Confirm.ConfirmMove();
        Confirm.ConfirmMove();
        Confirm.RejectMove();
        Assert.Equal(["event", "lesson", "board"], Calls);
    }

    [Fact]
    public void Actions_for_the_main_thread_run_in_order_and_new_ones_a_frame_later()
    {
        var queue = MainThreadQueue.Init();
        Assert.Same(queue, MainThreadQueue.Init());
        Run.ExpectError("no luck");
        queue.ExecuteOnMainThread(() => queue.ExecuteOnMainThread(() => Calls.Add("later")));
        queue.ExecuteOnMainThread(() => throw new InvalidOperationException("no luck"));
        queue.ExecuteOnMainThread(() => Calls.Add("now"));

        World.Frame();
        Assert.Equal(["now"], Calls);
        World.Frame();
        Assert.Equal(["now", "later"], Calls);
    }
}
