/*
 * Checks the input states that the manager reports while locks and resets overlap with a selected
 * piece.
 */
using KivoChess.Chess;
using static KivoChess.Board.GameInputState;

namespace KivoChess.Game.Tests;

public class GameInputManagerTests : BoardTest
{
    [Fact]
    public void The_end_of_a_lock_restores_the_previous_input_state()
    {
        Start(new ChessGameAI(new(8)));
        var states = new List<GameInputState>();
        Input.GameInputStateChanged += states.Add;

        Tap(ChessSquare.E2);
        Input.Block();
        // A second lock reports no change, and one Unblock ends both.
        Input.Block();
        Tap(ChessSquare.E4);
        Input.Unblock();
        Assert.Equal([PieceSelection, Blocked, PieceSelection], states);

        Input.Block();
        // A reset during the lock replaces the remembered selection, so the round of calls ends
        // with a single Idle.
        Input.ResetToIdle();
        Input.Unblock();
        Input.ResetToIdle();
        Assert.Equal([PieceSelection, Blocked, PieceSelection, Blocked, Idle], states);
    }
}
