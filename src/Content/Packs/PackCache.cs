using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>What the disk may refuse.</summary>
public enum PackOperation { Save, Replace, Delete }

/// <summary>
/// Downloaded packs on the disk, by their names below one folder. Only whole ones are put here. Which versions they are is written down by those who own
/// them, and a version whose file has gone counts as missing.
/// </summary>
/// <param name="onFailure">Hears why a step could not be done.</param>
public sealed class PackCache(string folder, PackCheck check, Action<PackOperation, string, Exception> onFailure)
{
    private readonly StoreFolder _folder = new(folder);
    private readonly World _world = World.Current;

    /// <summary>Throws for a name that leads out of the folder.</summary>
    public string PathOf(string name) => _folder.PathOf(name);

    public bool Has(string name) => File.Exists(PathOf(name));

    /// <inheritdoc cref="PackCheck"/>
    public string? FindProblem(string name, byte[] pack)
    {
        try { return check(name, pack); }
        catch (Exception problem) { return problem.Message; }       // strangers' files may do anything to a reader
    }

    /// <summary>False if the disk refuses; nothing has changed then.</summary>
    public bool Save(string name, byte[] pack) => TryRun(PackOperation.Save, name, path =>
    {
        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
        _world.Files.Write(path, pack, flushes: false);
    });

    /// <summary>Puts a newer version beside the one that is in use.</summary>
    /// <param name="version">Becomes part of its file's name.</param>
    /// <returns>The name under which it waits; null if the disk refuses.</returns>
    public string? SaveUpdate(string name, string version, byte[] pack)
    {
        var waiting = $"{name}_{version}";
        return Save(waiting, pack) ? waiting : null;
    }

    /// <summary>The newer version takes the place of the old one. False if it has gone, or if the disk refuses: then it waits on.</summary>
    public bool ApplyUpdate(string updateName, string name) => Has(updateName) && TryRun(PackOperation.Replace, updateName, path => File.Move(path, PathOf(name), overwrite: true));

    public void Delete(string name) => TryRun(PackOperation.Delete, name, File.Delete);

    /// <summary>
    /// Goes through what earlier runs have left, before anybody reads it: what is damaged is thrown away, to be fetched again, and so is what nobody knows
    /// any more.
    /// </summary>
    public IEnumerator<Wait> RemoveUnusablePacks(IEnumerable<string> known)
    {
        var files = known.Select(name => Path.GetFullPath(Path.Combine(_folder.Path, name))).ToHashSet();
        var look = _world.Awaited(Task.Run(() => RemoveUnusablePacks(files)));
        yield return Wait.Until(() => look.IsCompleted);
    }

    private void RemoveUnusablePacks(HashSet<string> known)
    {
        if (!Directory.Exists(_folder.Path)) return;
        foreach (var path in Directory.GetFiles(_folder.Path, "*", SearchOption.AllDirectories))
        {
            try
            {
                var name = Path.GetRelativePath(_folder.Path, path).Replace('\\', '/');
                var problem = known.Contains(path) ? FindProblem(name, File.ReadAllBytes(path)) : "nobody knows it";
                if (problem is null) continue;
                _world.Log.Warn($"The pack {path} is thrown away: {problem}");
                File.Delete(path);
            }
            catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException) { _world.Log.Warn(refusal.Message); }
        }
    }

    private bool TryRun(PackOperation step, string name, Action<string> action)
    {
        try
        {
            action(PathOf(name));
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentException)
        {
            onFailure(step, name, problem);
            return false;
        }
    }
}
