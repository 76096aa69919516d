namespace KivoChess.Engine;

/// <summary>
/// Measures the memory that a piece of code allocates each time. Runs it several times, because now and then the
/// runtime itself allocates a little while it optimises code.
/// </summary>
public static class Allocations
{
    private const int MaxRounds = 5;

    /// <returns>Number of bytes that each run allocates.</returns>
    public static long Of(Action work)
    {
        var least = long.MaxValue;
        for (var round = 0; round < MaxRounds && least > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
