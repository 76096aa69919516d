/*
 * Keeps text providers in two collections that must hold the same providers: a dictionary by type
 * for lookups within one feature, and a list for lookups across all features. TryAdd and both
 * TryRemove overloads change the two together. A lookup stops at the first provider that has the
 * key, so the order of a list decides which text wins.
 */
namespace KivoChess.Ui;

/// <summary>
/// Manages the texts of features, such as the tournaments. Each feature can have several text providers with different
/// names.
/// </summary>
internal sealed class AdditionalProvidersManager
{
    /// <summary>
    /// Each list keeps the order of adding, which is also its search order; priority has no effect
    /// here.
    /// </summary>
    private readonly Dictionary<string, List<IAdditionalLocalizationProvider>> _byType = [];
    private readonly List<IAdditionalLocalizationProvider> _all = []; // sorted by priority, highest first

    public bool TryAdd(IAdditionalLocalizationProvider? provider, List<string> languages)
    {
        if (provider is null || !provider.HasAnyLanguageFile())
            return false;
        foreach (var code in languages)
            provider.HasLanguageCode(code); // makes the provider collect its languages now instead of at its first text
        if (provider is not { ProviderName: { } type, InternalName: { } name } || Has(type, name))
            return false;
        if (!_byType.TryGetValue(type, out var siblings))
            _byType[type] = siblings = [];
        siblings.Add(provider);
        // Finds the first provider with a lower priority, so equal ones stay in order of adding.
        // With priorities 5, 3, 1, a new 3 goes to index 2, while a new 1 finds no place and is
        // appended.
        var place = _all.FindIndex(other => other.ProviderPriority < provider.ProviderPriority);
        _all.Insert(place < 0 ? _all.Count : place, provider);
        return true;
    }

    public bool TryRemove(string? type)
    {
        if (type is null || !_byType.Remove(type, out var providers))
            return false;
        // The list taken out of the dictionary still holds its providers, so it selects what to
        // remove here.
        _all.RemoveAll(providers.Contains);
        return true;
    }

    public bool TryRemove(string? type, string? name)
    {
        if (type is null || !_byType.TryGetValue(type, out var siblings))
            return false;
        if (name is null || siblings.Find(provider => provider.InternalName == name) is not { } found)
            return false;
        siblings.Remove(found);
        return _all.Remove(found);
    }

    public bool Has(string? type) => type is not null && _byType.ContainsKey(type);

    public bool Has(string? type, string? name) =>
        type is not null
        && name is not null
        && _byType.TryGetValue(type, out var siblings)
        && siblings.Exists(provider => provider.InternalName == name);

    public void SetLanguageCode(string code)
    {
        foreach (var provider in _all)
            provider.SetLanguageCode(code);
    }

    public bool TryGetValue(string key, out string value) => TryGetValue(_all, key, out value);

    public bool TryGetValue(string key, string type, out string value) =>
        TryGetValue(_byType.GetValueOrDefault(type) ?? [], key, out value);

    private static bool TryGetValue(List<IAdditionalLocalizationProvider> providers, string key, out string value)
    {
        foreach (var provider in providers)
            if (provider.TryGetValue(key, out value))
                return true;
        value = "";
        return false;
    }
}
