namespace KivoChess.Engine;

/// <summary>Counts what is allocated again and again. Once in a while the runtime itself needs a little, in the middle of anything, while it makes code faster.</summary>
public static class Allocations
{
    private const int MaxRounds = 5;

    /// <returns>The bytes that this work asks for every time.</returns>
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
