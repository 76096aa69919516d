using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>
/// The computer's side of the table. It thinks on another thread and on a game of its own, so that whatever happens to the board
/// meanwhile, neither disturbs the other; only the move comes back.
/// </summary>
internal sealed class ComputerPlayer(Random random)
{
    /// <summary>Half-moves for which the opening book is asked.</summary>
    private const int MaxBookMoves = 20;

    private readonly ChessGameOpening _book = new();

    /// <summary>The move for the side to move; none if there is none.</summary>
    public Task<ChessMove?> FindMove(ChessGame game, string startingFen, int level)
    {
        var played = game.MoveHistory.ToArray();
        var choice = new Random(random.Next());
        return Task.Run(() => Search(played, startingFen, level, choice));
    }

    private ChessMove? Search(ChessMoveHistory[] played, string startingFen, int level, Random choice)
    {
        var game = new ChessGameAI(new(level), ChessPosition.FromFEN(startingFen));
        foreach (var move in played) game.ExecuteUncheckedMove(move.Move, move.PromotionType);
        var known = game.MoveCount < MaxBookMoves ? _book.PickOpeningMove(game.ChessPosition.FEN, choice) : null;
        return known ?? game.AITurnToMove();
    }
}
