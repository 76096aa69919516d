namespace KivoChess.Core;

/// <summary>
/// Picks one element out of many. Of equals the first wins. The keys of two neighbours are compared as they come up,
/// so a single element's key is never asked for.
/// </summary>
public static class EnumerableExt
{
    /// <summary>The first element of each key. Not an extension, because the standard library has one of this name.</summary>
    public static IEnumerable<T> DistinctBy<T, TKey>(IEnumerable<T> source, Func<T, TKey> keySelector) => Enumerable.DistinctBy(source, keySelector);

    public static T MaxElement<T>(this IEnumerable<T> source, Func<T, int> predicate) =>
        SelectBest(source, predicate, static (best, next) => next > best);

    public static T MinElement<T>(this IEnumerable<T> source, Func<T, int> predicate) =>
        SelectBest(source, predicate, static (best, next) => next < best);

    // With a key that is not a number, the earlier element stays.
    public static T MaxElement<T>(this IEnumerable<T> source, Func<T, float> predicate) =>
        SelectBest(source, predicate, static (best, next) => next > best);

    public static T MinElement<T>(this IEnumerable<T> source, Func<T, float> predicate) =>
        SelectBest(source, predicate, static (best, next) => next < best);

    public static T MaxElement<T>(this IEnumerable<T> source, Func<T, IComparable> predicate) =>
        SelectBest(source, predicate, static (best, next) => best.CompareTo(next) < 0);

    public static T MinElement<T>(this IEnumerable<T> source, Func<T, IComparable> predicate) =>
        SelectBest(source, predicate, static (best, next) => best.CompareTo(next) > 0);

    /// <summary>What is left when each element replaces the best so far if <paramref name="condition"/> (best, element) holds.</summary>
    public static T SelectByCondition<T>(this IEnumerable<T> source, Func<T, T, bool> condition)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(condition);
        using var elements = source.GetEnumerator();
        if (!elements.MoveNext()) throw new ArgumentException("no elements");
        var best = elements.Current;
        while (elements.MoveNext())
            if (condition(best, elements.Current)) best = elements.Current;
        return best;
    }

    private static T SelectBest<T, TKey>(IEnumerable<T> source, Func<T, TKey> predicate, Func<TKey, TKey, bool> isBetter)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        return source.SelectByCondition((best, next) => isBetter(predicate(best), predicate(next)));
    }
}
