using System.Globalization;
using KivoChess.Core;
using KivoChess.LiveOps;

namespace KivoChess.Game;

/// <summary>Saves the progress of all events in the settings, with a list of the keys that are in use.</summary>
public sealed class LiveOpsProgressCollection(IDataProvider dataProvider) : ILiveOpsProgressCollection
{
    /// <summary>The saved list of keys. The name of its field is part of the JSON, so it must not change.</summary>
    internal sealed class LiveOpsDataIds
    {
        public List<string>? ids = [];
    }

    private const string IdsKey = "LiveOpsProgressIdsKey";

    private readonly List<string> _keys = dataProvider.GetValue(IdsKey, new LiveOpsDataIds()).ids ?? [];

    public T? GetProgress<T>(int id)
        where T : class => GetProgress<T>(Text(id));

    public T? GetProgress<T>(string id)
        where T : class => dataProvider.GetValue<T?>(KeyOf<T>(id), null);

    public void SetProgress<T>(int id, T progress)
        where T : class => SetProgress(Text(id), progress);

    public void SetProgress<T>(string id, T progress)
        where T : class
    {
        var key = KeyOf<T>(id);
        dataProvider.SetValue(key, progress);
        if (_keys.Contains(key))
            return;
        _keys.Add(key);
        SaveKeys();
    }

    public IEnumerable<T> GetAll<T>()
        where T : class => [.. KeysOf<T>().Select(key => dataProvider.GetValue<T?>(key, null)).OfType<T>()];

    public bool DeleteProgress<T>(int id)
        where T : class => DeleteProgress<T>(Text(id));

    public bool DeleteProgress<T>(string id)
        where T : class => Delete<T>([KeyOf<T>(id)]);

    public bool DeleteAll<T>()
        where T : class => Delete<T>(KeysOf<T>());

    /// <summary>Clears the list of keys, because all settings have been deleted.</summary>
    public void ClearKeys() => _keys.Clear();

    private bool Delete<T>(IEnumerable<string> keys)
    {
        var known = keys.Where(_keys.Contains).ToArray();
        foreach (var key in known)
        {
            dataProvider.Delete<T>(key);
            _keys.Remove(key);
        }
        if (known.Length > 0)
            SaveKeys();
        return known.Length > 0;
    }

    /// <summary>Returns the saved keys for progress of this type.</summary>
    private IEnumerable<string> KeysOf<T>() =>
        _keys.Where(key => key.StartsWith(KeyOf<T>(""), StringComparison.Ordinal));

    private void SaveKeys() => dataProvider.SetValue(IdsKey, new LiveOpsDataIds { ids = _keys });

    private static string KeyOf<T>(string id) => $"{typeof(T).Name}LiveOpsProgress_{id}";

    private static string Text(int id) => id.ToString(CultureInfo.InvariantCulture);
}
