using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Board;

/// <summary>The lesson that goes with a player's first game.</summary>
public interface IBoardTutorial
{
    /// <summary>The one square that may be touched now.</summary>
    ChessSquare? ClickableSquare { get; }

    /// <summary>It was touched.</summary>
    void ProcessTileClick();

    /// <summary>A square is touched of which the lesson may only speak yet.</summary>
    void ProcessExplainedTileClick(ChessSquare square);
}

/// <summary>
/// Decides what a finger on a tile means: nothing before the board is ready, and in the first game only what the lesson asks for.
/// </summary>
public sealed class BoardTouch(KivoChessGameGUI board, CameraController camera)
{
    private readonly GameInputManager _input = Service<GameInputManager>();
    private readonly TutorialDataProvider _tutorial = Service<TutorialDataProvider>();

    public void Touch(ChessSquare square)
    {
        if (!board.HasGameStarted || !camera.IsCameraSet) return;
        if (!_tutorial.TutorialCompleted)
        {
            if (!ProjectContext.TryGetInstance<IBoardTutorial>(out var lesson)) return;
            lesson.ProcessExplainedTileClick(square);
            if (lesson.ClickableSquare != square) return;
            lesson.ProcessTileClick();
        }
        _input.Tap(square);
    }
}
