/*
 * Times the rules by counting moves from the start position, and the opening book by building it
 * for each lookup.
 */
using BenchmarkDotNet.Attributes;
using KivoChess.Chess.Tests;

namespace KivoChess.Chess.Benchmarks;

[MemoryDiagnoser]
public class RulesBenchmarks
{
    private readonly ChessPosition _start = new();

    [Benchmark]
    public long CountMovesToDepth5() => Perft.Count(_start, 5);

    [Benchmark]
    public ChessMove[] BuildOpeningBookAndFindMove() => new ChessGameOpening().GetOpeningMove(_start.FEN);
}
