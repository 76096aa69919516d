namespace KivoChess.Core;

/// <summary>Selects the element with the highest or lowest key. If several are equal, the first is returned.</summary>
public static class EnumerableExt
{
    /// <summary>
    /// Returns the first element for each key. Not an extension method, because the standard library has one with the
    /// same name.
    /// </summary>
    public static IEnumerable<T> DistinctBy<T, TKey>(IEnumerable<T> source, Func<T, TKey> keySelector) =>
        Enumerable.DistinctBy(source, keySelector);

    public static T MaxElement<T>(this IEnumerable<T> source, Func<T, int> predicate) =>
        SelectBest(source, predicate, static (best, next) => next > best);

    public static T MinElement<T>(this IEnumerable<T> source, Func<T, int> predicate) =>
        SelectBest(source, predicate, static (best, next) => next < best);

    // If a key is NaN, the earlier element is kept.
    public static T MaxElement<T>(this IEnumerable<T> source, Func<T, float> predicate) =>
        SelectBest(source, predicate, static (best, next) => next > best);

    public static T MinElement<T>(this IEnumerable<T> source, Func<T, float> predicate) =>
        SelectBest(source, predicate, static (best, next) => next < best);

    public static T MaxElement<T>(this IEnumerable<T> source, Func<T, IComparable> predicate) =>
        SelectBest(source, predicate, static (best, next) => best.CompareTo(next) < 0);

    public static T MinElement<T>(this IEnumerable<T> source, Func<T, IComparable> predicate) =>
        SelectBest(source, predicate, static (best, next) => best.CompareTo(next) > 0);

    /// <summary>
    /// Goes through all elements and keeps the best. Another element replaces it if <paramref name="condition"/> (best,
    /// other) returns true.
    /// </summary>
    public static T SelectByCondition<T>(this IEnumerable<T> source, Func<T, T, bool> condition)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(condition);
        using var elements = source.GetEnumerator();
        if (!elements.MoveNext())
            throw new ArgumentException("no elements");
        var best = elements.Current;
        while (elements.MoveNext())
            if (condition(best, elements.Current))
                best = elements.Current;
        return best;
    }

    private static T SelectBest<T, TKey>(
        IEnumerable<T> source,
        Func<T, TKey> predicate,
        Func<TKey, TKey, bool> isBetter
    )
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        return source.SelectByCondition((best, next) => isBetter(predicate(best), predicate(next)));
    }
}
