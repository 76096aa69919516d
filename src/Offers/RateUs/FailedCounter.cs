namespace KivoChess.Offers;

/// <summary>
/// Counts lost matches: since the last win, before that win, and before each earlier win. Saved as JSON.
/// </summary>
public sealed class FailedCounter
{
    public List<int> Array { get; set; } = [];

    public int FailuresSinceLastWin() => Array.ElementAtOrDefault(0);

    public int FailuresBeforeLastWin() => Array.ElementAtOrDefault(1);

    public int FailuresBeforeEarlierWins() => Array.Skip(2).Sum();

    public void AddFailure()
    {
        if (Array.Count > 0)
            Array[0]++;
    }

    public void AddWin()
    {
        if (Array.Count == 0)
            return;
        Array.RemoveAt(Array.Count - 1);
        Array.Insert(0, 0);
    }

    /// <summary>
    /// Changes for how many wins the losses are counted, and keeps the latest counts. Returns whether anything has
    /// changed.
    /// </summary>
    public bool Resize(int slots)
    {
        if (Array.Count == slots)
            return false;
        if (Array.Count > slots)
            Array.RemoveRange(slots, Array.Count - slots);
        else
            Array.AddRange(Enumerable.Repeat(0, slots - Array.Count));
        return true;
    }
}
