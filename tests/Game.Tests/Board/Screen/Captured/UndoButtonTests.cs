/*
 * Tests the undo button against a real board and a small substitute for the supply of undoes. The
 * substitute starts with one undo and counts the requests for more, so the test can tell an undo,
 * an ignored tap and an offer apart. The opponent plays its first available move, which makes each
 * run the same.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class UndoButtonTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    private readonly TestUndoes _undoes = new();

    [Fact]
    public void The_undo_button_undoes_a_turn_and_then_offers_a_video()
    {
        Start(new ScriptedOpponent(game => game.AllAvailableMoves()[0]));
        var (button, start) = (AddUndoButton(), Game.ChessPosition.FEN);
        Run.Tap(button);
        // The button has no effect, because there is no move to undo.
        Assert.Equal((1, 0), (_undoes.UndoCount, _undoes.Asked));

        Tap(ChessSquare.E2, ChessSquare.E4);
        // The button needs its layout before the tap, since a tap is aimed at its place on the
        // screen.
        button.Box.LayOutNow();
        Run.Tap(button);
        Assert.Equal(1, _undoes.UndoCount); // the button has no effect while the piece is moving
        Settle();
        World.Clock.SetFixedStep(TestRun.FrameSeconds);
        // Selects the knight, so that the undo also has to clear a selection and return the input
        // to idle.
        Tap(ChessSquare.G1);
        Run.Tap(button);
        Assert.Equal(
            (start, 0, 1, GameInputState.Idle),
            (Game.ChessPosition.FEN, _undoes.UndoCount, Round.UndoCount, Input.State)
        );
        CheckAgreement();
        CheckLooks();

        Assert.False(Run.Find<Node>("Undo/Face/Count").Active);
        // With no undoes left, the same tap asks for more instead of changing the game.
        Run.Tap(button);
        Assert.Equal(1, _undoes.Asked);
    }

    private sealed class TestUndoes : IUndoCountProvider
    {
        public int UndoCount
        {
            get;
            set
            {
                field = value;
                // The initial value of 1 is written straight to the backing field and raises no
                // event; later changes do.
                UndoesCountChanged?.Invoke(value);
            }
        } = 1;
        public event Action<int>? UndoesCountChanged;
        public int Asked { get; private set; }

        public void UseUndo() => UndoCount--;

        public void GetMoreUndoes() => Asked++;
    }

    private UndoButton AddUndoButton()
    {
        var button = World.Assets.Load<UndoButton>("board/undo-button").Copy(Field.Parent);
        button.Box.Offset = new(0, -240);
        button.Init(Board, Input, _undoes);
        return button;
    }
}
