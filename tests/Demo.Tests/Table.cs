using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo.Tests;

/// <summary>
/// Simulates a player of the demo, who opens the board, the puzzles or the recorded games, drags pieces and presses
/// buttons.
/// </summary>
internal sealed class Table : IDisposable
{
    /// <param name="expect">Part of an error that is expected in the log when the tool opens.</param>
    public Table(
        string tool,
        Action<World>? before = null,
        string? expect = null,
        [System.Runtime.CompilerServices.CallerMemberName] string test = ""
    )
    {
        Run = TestRun.Start(
            world =>
            {
                new DemoApp().Begin(world);
                before?.Invoke(world);
            },
            DeviceProfile.Desk,
            test: test
        );
        if (expect is not null)
            Run.ExpectError(expect);
        try
        {
            Open(tool);
        }
        catch
        {
            Run.Dispose(); // otherwise no other test could start
            throw;
        }
    }

    public TestRun Run { get; }
    public DemoBoard Board => Run.Find<DemoBoard>("Board");

    /// <summary>Pieces in the notation of a FEN, but with a dot for each empty tile.</summary>
    public string Pieces =>
        string.Join(
            '/',
            Enumerable
                .Range(0, 8)
                .Select(row =>
                    string.Concat(Board.Tiles.Skip(56 - row * 8).Take(8).Select(tile => tile.Piece?.Character ?? '.'))
                )
        );

    public void Open(string tool)
    {
        Run.Until(() => Run.Scene == "MainMenu");
        Run.Tap($"Tools/{tool}/Open");
        Run.Frames(3);
    }

    public void Restart(string tool)
    {
        Run.Restart();
        Open(tool);
    }

    /// <summary>Opens the board with a saved game, which can begin with any position.</summary>
    public static Table With(
        string fen,
        string moves = "",
        [System.Runtime.CompilerServices.CallerMemberName] string test = ""
    )
    {
        var file = $"[Level \"4\"]\n[FEN \"{fen}\"]\n\n{moves}\n";
        var table = new Table(
            "Board",
            world => world.Files.Write("demo/board.pgn", System.Text.Encoding.UTF8.GetBytes(file)),
            test: test
        );
        table.Tap("Menu/Continue");
        return table;
    }

    public void Tap(string button)
    {
        Run.Tap(button);
        Run.Frames(1);
    }

    /// <summary>Drags pieces according to moves such as "e2e4 g1f3".</summary>
    public void Move(string moves)
    {
        foreach (var text in moves.Split(' '))
        {
            var move = ChessMove.Parse(text);
            var (hand, camera) = (Run.World.Input, Run.World.Camera);
            hand.Press(camera.ToPixels(Board.WorldPositionOf(move.Start, ofPiece: true)), PointerButton.Left);
            Run.Frames(1);
            foreach (var way in (ChessSquare[])[ChessSquare.A1, ChessSquare.H8, move.End])
            {
                hand.Move(camera.ToPixels(Board.WorldPositionOf(way)));
                Run.Frames(1);
            }
            hand.Release(camera.ToPixels(Board.WorldPositionOf(move.End)), PointerButton.Left);
            Run.Frames(1);
        }
    }

    public bool IsVisible(string node) => Run.Find<Node>(node).ActiveInTree;

    public bool IsEnabled(string button) => Run.Find<Button>(button).State != ButtonState.Disabled;

    public string Text(string label) => Run.Find<Label>(label).Text;

    /// <summary>Returns the squares with this tint.</summary>
    public string TintedSquares(Color tint) =>
        string.Join(' ', Board.Tiles.Where(tile => tile.Tint == tint).Select(tile => tile.Square.Name));

    public void Dispose() => Run.Dispose();
}
