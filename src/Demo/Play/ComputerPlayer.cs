using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>
/// Finds the computer's moves on another thread. It uses a copy of the game, so that the board can change in the
/// meantime.
/// </summary>
internal sealed class ComputerPlayer(Random random)
{
    /// <summary>Number of half-moves during which the opening book is used.</summary>
    private const int MaxBookMoves = 20;

    private readonly ChessGameOpening _book = new();

    /// <summary>Returns a move for the side to move, or null if there is none.</summary>
    public Task<ChessMove?> FindMove(ChessGame game, string startingFen, int level)
    {
        var played = game.MoveHistory.ToArray();
        var choice = new Random(random.Next());
        return Task.Run(() => Search(played, startingFen, level, choice));
    }

    private ChessMove? Search(ChessMoveHistory[] played, string startingFen, int level, Random choice)
    {
        var game = new ChessGameAI(new(level), ChessPosition.FromFEN(startingFen));
        foreach (var move in played)
            game.ExecuteUncheckedMove(move.Move, move.PromotionType);
        var known = game.MoveCount < MaxBookMoves ? _book.PickOpeningMove(game.ChessPosition.FEN, choice) : null;
        return known ?? game.AITurnToMove();
    }
}
