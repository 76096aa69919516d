using System.Diagnostics;
using BenchmarkDotNet.Running;
using KivoChess.Chess.Benchmarks;

// "slowest" prints the longest time that the computer needs for a move at each level, because an average would hide it.
if (args is not ["slowest"])
{
    BenchmarkSwitcher.FromAssembly(typeof(RulesBenchmarks).Assembly).Run(args);
    return;
}

foreach (var level in Enumerable.Range(0, 11))
{
    var slowest = TimeSpan.Zero;
    foreach (var game in MiddleGames.PlayAtLevel(level))
    {
        var start = Stopwatch.GetTimestamp();
        game.AITurnToMove();
        var answer = Stopwatch.GetElapsedTime(start);
        slowest = answer > slowest ? answer : slowest;
    }
    Console.WriteLine($"level {level, 2}: {slowest.TotalMilliseconds:0.00} ms");
}
