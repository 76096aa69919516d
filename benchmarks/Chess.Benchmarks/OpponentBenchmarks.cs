/*
 * Times the computer's answer to prepared middle games; dividing by their 200 positions gives the
 * cost of one move.
 */
using BenchmarkDotNet.Attributes;

namespace KivoChess.Chess.Benchmarks;

[MemoryDiagnoser]
public class OpponentBenchmarks
{
    private ChessGameAI[] _games = [];

    [Params(6, 7, 8, 9, 10)]
    public int Level { get; set; }

    [GlobalSetup]
    public void Play() => _games = MiddleGames.PlayAtLevel(Level);

    [Benchmark(OperationsPerInvoke = 200)]
    public int FindMove() => _games.Count(game => game.AITurnToMove() is not null);
}
