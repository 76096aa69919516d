/*
 * Plays games with seeds 0 to 199, so that each has its own repeatable sequence of random numbers.
 */
namespace KivoChess.Chess.Benchmarks;

/// <summary>
/// Creates two hundred realistic positions. The computer plays against itself, with some random moves.
/// </summary>
internal static class MiddleGames
{
    public static ChessGameAI[] PlayAtLevel(int level) =>
        [.. Enumerable.Range(0, 200).Select(seed => Play(new DifficultyLevel(level), new Random(seed)))];

    private static ChessGameAI Play(DifficultyLevel level, Random random)
    {
        var game = new ChessGameAI(level);
        // The upper bound is exclusive: a game stops after 16 to 49 moves, or earlier if it
        // finishes.
        for (var length = random.Next(16, 50); game.MoveCount < length && !game.HasGameFinished; )
        {
            var moves = game.AllAvailableMoves();
            var move = random.Next(3) == 0 ? moves[random.Next(moves.Length)] : game.AITurnToMove()!.Value;
            game.ExecuteLegalMoveWithFinishedCheck(move, ChessPieceType.Queen);
        }
        // Taking back the last move leaves a position in which a move can still be found.
        if (game.HasGameFinished)
            game.UndoMove();
        return game;
    }
}
