using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Removes elements from lists or chooses them at random. Methods return the default if there is no such element.
/// </summary>
public static class ListExt
{
    public static bool AddOnce<T>(this IList<T> list, T? obj)
    {
        if (obj is null || list.Contains(obj))
            return false;
        list.Add(obj);
        return true;
    }

    public static T? GetFirstAndRemove<T>(this IList<T> collection, T? defaultValue = default) =>
        collection.GetValueAndRemove(0, defaultValue);

    public static T? GetLastAndRemove<T>(this IList<T> collection, T? defaultValue = default) =>
        collection.GetValueAndRemove(collection.Count - 1, defaultValue);

    public static T? GetValueAndRemove<T>(this IList<T> collection, int index, T? defaultValue = default)
    {
        if (index < 0 || index >= collection.Count)
            return defaultValue;
        var value = collection[index];
        collection.RemoveAt(index);
        return value;
    }

    public static T? Random<T>(this IList<T> list, T? defaultValue = default) =>
        list.Count == 0 ? defaultValue : list[World.Current.Random.Next(list.Count)];

    /// <summary>
    /// Returns a random element that matches <paramref name="predicate"/>. Does not change the game's own sequence of
    /// random numbers.
    /// </summary>
    public static T? Random<T>(this IEnumerable<T> collection, Func<T, bool> predicate, T? defaultValue = default)
    {
        T[] fitting = [.. collection.Where(predicate)];
#pragma warning disable RS0030     // a separate random sequence, on purpose
        return fitting.Length == 0 ? defaultValue : fitting[new Random().Next(fitting.Length)];
#pragma warning restore RS0030
    }
}

public static class GenericListExt
{
    /// <summary>Adds the object if all elements already in the list match <paramref name="predicate"/>.</summary>
    public static bool AddOnce<T>(this List<T> list, T? obj, Predicate<T> predicate)
    {
        if (obj is null || !list.TrueForAll(predicate))
            return false;
        list.Add(obj);
        return true;
    }

    /// <summary>
    /// Splits the list into copies of its parts. Each part is copied only when it is enumerated, so it includes all
    /// changes made to the list before.
    /// </summary>
    public static IEnumerable<List<T>> SplitList<T>(this List<T> list, int partSize)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(partSize, 1);
        return Parts();

        IEnumerable<List<T>> Parts()
        {
            for (var at = 0; at < list.Count; at += partSize)
                yield return list.GetRange(at, Math.Min(partSize, list.Count - at));
        }
    }
}
