using System.Collections.Concurrent;
using System.Globalization;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>All packs that clients can download, by name and by path.</summary>
internal sealed class OfferedPacks
{
    private sealed record Item(Pack Pack, byte[]? Content);

    private readonly string _folder;
    private readonly PlayerStore _store;
    private readonly TimeProvider _time;
    private readonly ConcurrentDictionary<string, Item> _byName = new();
    private readonly ConcurrentDictionary<string, Item> _byPath = new();

    public OfferedPacks(string shipped, PlayerStore store, TimeProvider time)
    {
        _folder = Path.Combine(shipped, PackList.Folder);
        _store = store;
        _time = time;
        foreach (
            var pack in JsonConvert.DeserializeObject<Pack[]>(
                File.ReadAllText(Path.Combine(_folder, PackList.FileName))
            )!
        )
            Put(new(pack, null));
    }

    public Pack? Find(string name) => _byName.GetValueOrDefault(name)?.Pack;

    /// <summary>
    /// Adds a pack that the running service has created. Does nothing if its content has not changed.
    /// </summary>
    public Pack Put(string name, string ending, byte[] content)
    {
        var pack = Pack.Create(name, ending, content);
        if (Find(name) != pack)
            Put(new(pack, content));
        return pack;
    }

    /// <summary>Offers a pack under a second path, for clients that build the path themselves.</summary>
    public void AddPath(string path, string name) => _byPath[path] = _byName[name];

    /// <summary>
    /// Returns when the content of a pack last changed, in UTC. The date is saved, so that it survives restarts and new
    /// releases.
    /// </summary>
    public string GetChangeDate(Pack pack) =>
        _store.InTransaction(store =>
        {
            store.Write(
                """
                insert into stamps values (?1, ?2, ?3)
                on conflict (pack) do update set tag = excluded.tag, since = excluded.since where tag <> excluded.tag
                """,
                pack.Name,
                pack.Tag,
                _time.GetUtcNow().ToUnixTimeSeconds()
            );
            var since = store
                .Read("select since from stamps where pack = ?1", row => row.GetInt64(0), pack.Name)
                .Single();
            return DateTimeOffset
                .FromUnixTimeSeconds(since)
                .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        });

    /// <summary>
    /// Sends the pack with the requested path. All other paths are refused, so that no other files can be read.
    /// </summary>
    public async Task SendFile(HttpContext context)
    {
        if (context.Request.RouteValues["path"] is not string path || !_byPath.TryGetValue(path, out var item))
            await Responses.RespondNotFound(context);
        else if (item.Content is { } content)
            await context.Respond(content);
        else
        {
            context.Response.ContentType = "application/octet-stream";
            context.Response.ContentLength = item.Pack.Length;
            await context.Response.SendFileAsync(
                Path.Combine(_folder, item.Pack.Name + item.Pack.Ending),
                context.RequestAborted
            );
        }
    }

    private void Put(Item item)
    {
        _byName[item.Pack.Name] = item;
        _byPath[item.Pack.Path] = item;
    }
}
