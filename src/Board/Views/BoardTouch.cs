using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Board;

/// <summary>The tutorial, which runs during a player's first game.</summary>
public interface IBoardTutorial
{
    /// <summary>The only square that the player may touch now, or null.</summary>
    ChessSquare? ClickableSquare { get; }

    /// <summary>Called when the player touches <see cref="ClickableSquare"/>.</summary>
    void ProcessTileClick();

    /// <summary>Called when the player touches any square. Continues the tutorial if it is only explaining this square.</summary>
    void ProcessExplainedTileClick(ChessSquare square);
}

/// <summary>Handles touches on the tiles. Ignores them until the board is ready, and in the tutorial on all squares except the expected one.</summary>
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
