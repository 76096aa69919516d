using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>What the disk may refuse.</summary>
public enum PackStep { Keep, PutInPlace, Forget }

/// <summary>
/// Downloaded packs on the disk, by their names below one folder. Only whole ones are put here. Which versions they are is written down by those who own
/// them, and a version whose file has gone counts as missing.
/// </summary>
/// <param name="refused">Hears why a step could not be done.</param>
public sealed class PackShelf(string folder, PackCheck check, Action<PackStep, string, Exception> refused)
{
    private readonly StoreFolder _folder = new(folder);
    private readonly World _world = World.Current;

    /// <summary>Throws for a name that leads out of the folder.</summary>
    public string PathOf(string name) => _folder.PathOf(name);

    public bool Has(string name) => File.Exists(PathOf(name));

    /// <inheritdoc cref="PackCheck"/>
    public string? ProblemOf(string name, byte[] pack)
    {
        try { return check(name, pack); }
        catch (Exception problem) { return problem.Message; }       // strangers' files may do anything to a reader
    }

    /// <summary>False if the disk refuses; nothing has changed then.</summary>
    public bool Keep(string name, byte[] pack) => Try(PackStep.Keep, name, path =>
    {
        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
        _world.Files.Write(path, pack, flushes: false);
    });

    /// <summary>Puts a newer version beside the one that is in use.</summary>
    /// <param name="version">Becomes part of its file's name.</param>
    /// <returns>The name under which it waits; null if the disk refuses.</returns>
    public string? KeepForLater(string name, string version, byte[] pack)
    {
        var waiting = $"{name}_{version}";
        return Keep(waiting, pack) ? waiting : null;
    }

    /// <summary>The newer version takes the place of the old one. False if it has gone, or if the disk refuses: then it waits on.</summary>
    public bool PutInPlace(string waiting, string name) => Has(waiting) && Try(PackStep.PutInPlace, waiting, path => File.Move(path, PathOf(name), overwrite: true));

    public void Forget(string name) => Try(PackStep.Forget, name, File.Delete);

    /// <summary>
    /// Goes through what earlier runs have left, before anybody reads it: what is damaged is thrown away, to be fetched again, and so is what nobody knows
    /// any more.
    /// </summary>
    public IEnumerator<Wait> LookThrough(IEnumerable<string> known)
    {
        var files = known.Select(name => Path.GetFullPath(Path.Combine(_folder.Path, name))).ToHashSet();
        var look = _world.Awaited(Task.Run(() => LookThrough(files)));
        yield return Wait.Until(() => look.IsCompleted);
    }

    private void LookThrough(HashSet<string> known)
    {
        if (!Directory.Exists(_folder.Path)) return;
        foreach (var path in Directory.GetFiles(_folder.Path, "*", SearchOption.AllDirectories))
        {
            try
            {
                var name = Path.GetRelativePath(_folder.Path, path).Replace('\\', '/');
                var problem = known.Contains(path) ? ProblemOf(name, File.ReadAllBytes(path)) : "nobody knows it";
                if (problem is null) continue;
                _world.Log.Warn($"The pack {path} is thrown away: {problem}");
                File.Delete(path);
            }
            catch (Exception refusal) when (refusal is IOException or UnauthorizedAccessException) { _world.Log.Warn(refusal.Message); }
        }
    }

    private bool Try(PackStep step, string name, Action<string> action)
    {
        try
        {
            action(PathOf(name));
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentException)
        {
            refused(step, name, problem);
            return false;
        }
    }
}
