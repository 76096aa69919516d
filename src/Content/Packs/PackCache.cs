using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>File operations that can fail.</summary>
public enum PackOperation
{
    Save,
    Replace,
    Delete,
}

/// <summary>
/// Caches downloaded packs (files with levels, texts or pictures) in a folder. Only valid packs are saved.
/// </summary>
/// <param name="onFailure">Called when an operation fails, with the name of the pack.</param>
public sealed class PackCache(string folder, PackCheck check, Action<PackOperation, string, Exception> onFailure)
{
    private readonly StoreFolder _folder = new(folder);
    private readonly World _world = World.Current;

    /// <summary>Returns the path of a pack. Throws if the name leads out of the folder.</summary>
    public string PathOf(string name) => _folder.PathOf(name);

    public bool Has(string name) => File.Exists(PathOf(name));

    /// <summary>Returns what is wrong with a pack, or null if it is valid.</summary>
    public string? FindProblem(string name, byte[] pack)
    {
        try
        {
            return check(name, pack);
        }
        catch (Exception problem)
        {
            // A damaged file can cause any exception in a reader.
            return problem.Message;
        }
    }

    /// <summary>Saves a pack. Returns false and changes nothing if the file cannot be written.</summary>
    public bool Save(string name, byte[] pack) => TryRun(PackOperation.Save, name, path =>
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            _world.Files.Write(path, pack, flushes: false);
        });

    /// <summary>Saves a newer version beside the current one.</summary>
    /// <param name="version">Becomes part of the file name.</param>
    /// <returns>The name of the saved update, or null if the file cannot be written.</returns>
    public string? SaveUpdate(string name, string version, byte[] pack)
    {
        var waiting = $"{name}_{version}";
        return Save(waiting, pack) ? waiting : null;
    }

    /// <summary>
    /// Replaces the current version with a saved update. Returns false if the update is missing or cannot be moved.
    /// </summary>
    public bool ApplyUpdate(string updateName, string name) =>
        Has(updateName)
        && TryRun(PackOperation.Replace, updateName, path => File.Move(path, PathOf(name), overwrite: true));

    public void Delete(string name) => TryRun(PackOperation.Delete, name, File.Delete);

    /// <summary>
    /// Deletes damaged packs, which will be downloaded again, and packs that are not <paramref name="known"/>. Has to
    /// end before any pack is read.
    /// </summary>
    public IEnumerator<Wait> RemoveUnusablePacks(IEnumerable<string> known)
    {
        var files = known.Select(name => Path.GetFullPath(Path.Combine(_folder.Path, name))).ToHashSet();
        var look = _world.RegisterTask(Task.Run(() => RemoveUnusablePacks(files)));
        yield return Wait.Until(() => look.IsCompleted);
    }

    private void RemoveUnusablePacks(HashSet<string> known)
    {
        if (!Directory.Exists(_folder.Path))
            return;
        foreach (var path in Directory.GetFiles(_folder.Path, "*", SearchOption.AllDirectories))
        {
            try
            {
                var name = Path.GetRelativePath(_folder.Path, path).Replace('\\', '/');
                var problem = known.Contains(path)
                    ? FindProblem(name, File.ReadAllBytes(path))
                    : "it is not used any more";
                if (problem is null)
                    continue;
                _world.Log.Warn($"The pack {path} is deleted: {problem}");
                File.Delete(path);
            }
            catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException)
            {
                _world.Log.Warn(refusal.Message);
            }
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
