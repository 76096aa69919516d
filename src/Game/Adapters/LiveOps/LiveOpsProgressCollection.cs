using System.Globalization;
using KivoChess.Core;
using KivoChess.LiveOps;

namespace KivoChess.Game;

/// <summary>The records of all events, in the store of settings. A list of their keys tells what there is.</summary>
public sealed class LiveOpsProgressCollection(IDataProvider dataProvider) : ILiveOpsProgressCollection
{
    /// <summary>Kept as JSON, so its field is called as it is stored.</summary>
    internal sealed class LiveOpsDataIds
    {
        public List<string>? ids = [];
    }

    private const string IdsKey = "LiveOpsProgressIdsKey";

    private readonly List<string> _keys = dataProvider.GetValue(IdsKey, new LiveOpsDataIds()).ids ?? [];

    public T? GetProgress<T>(int id) where T : class => GetProgress<T>(Text(id));
    public T? GetProgress<T>(string id) where T : class => dataProvider.GetValue<T?>(KeyOf<T>(id), null);
    public void SetProgress<T>(int id, T progress) where T : class => SetProgress(Text(id), progress);

    public void SetProgress<T>(string id, T progress) where T : class
    {
        var key = KeyOf<T>(id);
        dataProvider.SetValue(key, progress);
        if (_keys.Contains(key)) return;
        _keys.Add(key);
        SaveKeys();
    }

    public IEnumerable<T> GetAll<T>() where T : class => [.. KeysOf<T>().Select(key => dataProvider.GetValue<T?>(key, null)).OfType<T>()];

    public bool DeleteProgress<T>(int id) where T : class => DeleteProgress<T>(Text(id));
    public bool DeleteProgress<T>(string id) where T : class => Delete<T>([KeyOf<T>(id)]);
    public bool DeleteAll<T>() where T : class => Delete<T>(KeysOf<T>());

    /// <summary>The store was emptied, and the list of what is in it with it.</summary>
    public void ClearKeys() => _keys.Clear();

    private bool Delete<T>(IEnumerable<string> keys)
    {
        var known = keys.Where(_keys.Contains).ToArray();
        foreach (var key in known)
        {
            dataProvider.Delete<T>(key);
            _keys.Remove(key);
        }
        if (known.Length > 0) SaveKeys();
        return known.Length > 0;
    }

    /// <summary>Only those of this type: the others would be read as something that they are not.</summary>
    private IEnumerable<string> KeysOf<T>() => _keys.Where(key => key.StartsWith(KeyOf<T>(""), StringComparison.Ordinal));
    private void SaveKeys() => dataProvider.SetValue(IdsKey, new LiveOpsDataIds { ids = _keys });

    private static string KeyOf<T>(string id) => $"{typeof(T).Name}LiveOpsProgress_{id}";
    private static string Text(int id) => id.ToString(CultureInfo.InvariantCulture);
}
