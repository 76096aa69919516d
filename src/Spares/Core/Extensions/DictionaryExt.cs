namespace KivoChess.Core;

/// <summary>Helpers for dictionaries with optional keys, and for dictionaries of lists.</summary>
public static class DictionaryExt
{
    public static void AddSafely<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value) =>
        dictionary[key] = value;

    public static void AddSafelyToList<TKey, TValue>(
        this IDictionary<TKey, List<TValue>> dictionary,
        TKey key,
        TValue value
    ) => dictionary.GetOrAddList(key).Add(value);

    public static List<TValue> GetOrAddList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key)
    {
        if (dictionary.TryGetValue(key, out var list) && list is not null)
            return list;
        return dictionary[key] = [];
    }

    /// <summary>Removes a value from the key's list. The key stays, even if its list is empty then.</summary>
    public static bool RemoveSafelyFromList<TKey, TValue>(
        this IDictionary<TKey, List<TValue>> dictionary,
        TKey key,
        TValue value
    ) => dictionary.TryGetValue(key, out var list) && list is not null && list.Remove(value);
}
