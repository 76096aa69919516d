using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Tests the undo button, the captured pieces and the reminders.</summary>
public sealed class UndoButtonTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    private readonly TestUndoes _undoes = new();

    private sealed class TestUndoes : IUndoCountProvider
    {
        public int UndoCount
        {
            get;
            set
            {
                field = value;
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

    [Fact]
    public void Undo_takes_back_a_turn_and_then_offers_a_video()
    {
        Start(new ScriptedOpponent(game => game.AllAvailableMoves()[0]));
        var (button, start) = (AddUndoButton(), Game.ChessPosition.FEN);
        Run.Tap(button);
        // The button has no effect, because there is no move to undo.
        Assert.Equal((1, 0), (_undoes.UndoCount, _undoes.Asked));

        Tap(ChessSquare.E2, ChessSquare.E4);
        button.Box.LayOutNow();
        Run.Tap(button);
        Assert.Equal(1, _undoes.UndoCount); // the button has no effect while the piece is moving
        Settle();
        World.Clock.SetFixedStep(TestRun.FrameSeconds);
        Tap(ChessSquare.G1);
        Run.Tap(button);
        Assert.Equal(
            (start, 0, 1, GameInputState.Idle),
            (Game.ChessPosition.FEN, _undoes.UndoCount, Round.UndoCount, Input.State)
        );
        CheckAgreement();
        CheckLooks();

        Assert.False(Run.Find<Node>("Undo/Face/Count").Active);
        Run.Tap(button);
        Assert.Equal(1, _undoes.Asked);
    }

    [Fact]
    public void Captured_pieces_are_grouped_by_kind_and_disappear_after_an_undo()
    {
        var row = World.Assets.Load<DestroyedPiecesView>("board/destroyed-pieces").Copy(Field.Parent);
        foreach (var piece in "qppq")
            row.Capture(ChessPiece.Parse(piece).Type, ChessColor.Black);
        Assert.Equal("Pawns 2, Queens 2", Shown());
        row.UndoCapture(ChessPieceType.Queen);
        row.UndoCapture(ChessPieceType.Pawn);
        row.UndoCapture(ChessPieceType.Pawn);
        Assert.Equal("Queens 1", Shown());

        string Shown() =>
            string.Join(
                ", ",
                row.Node.Children.Where(group => group.Active)
                    .Select(group => $"{group.Name} {group.Children.Count(piece => piece.Active)}")
            );
    }

    [Fact]
    public void Reminders_appear_once_at_the_start_and_once_after_many_captures()
    {
        var store = new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        var profile = new GameProfileManager(store);
        Start("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        var shown = 0;
        Remind(NewModesType.Off);
        Assert.Equal(0, shown); // there are no reminders in the first match, because it has the tutorial
        profile.TotalFinishedLevels = 1;
        foreach (var piece in "rrbn")
            Round.CapturedPieces.Add((ChessPiece.Parse(piece).Type, ChessColor.Black));
        Remind(NewModesType.NoHints);
        Assert.Equal(0, shown);
        Remind(NewModesType.Off);
        Assert.Equal(1, shown);
        Round.CapturedPieces.AddRange([
            (ChessPieceType.Pawn, ChessColor.White),
            (ChessPieceType.Pawn, ChessColor.Black),
        ]);
        Remind(NewModesType.Off);
        Remind(NewModesType.Off);
        Assert.Equal(2, shown);
        profile.TotalFinishedLevels = 3;
        Remind(NewModesType.Off);
        Assert.Equal(2, shown);

        void Remind(NewModesType modes)
        {
            var reminder = new HintsReminder(profile, store, new(modes), () => Round);
            reminder.OnShowTooltip += () => shown++;
            reminder.TryShowTooltipOnGameStart();
            reminder.TryShowTooltipOnCapture();
        }
    }
}
