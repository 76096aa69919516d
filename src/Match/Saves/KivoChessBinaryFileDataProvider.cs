using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>
/// Keeps each of the game's records in a file of its own. Saving never waits for the disk and never fails for the caller.
/// Of what cannot be read, the copy counts. Without one it counts as missing, but is kept under another name before anything takes its place.
/// </summary>
public sealed class KivoChessBinaryFileDataProvider(string rootPath, IBinarySerializer serializer) : IPathDataProvider
{
    private readonly StoreFolder _folder = new(rootPath);

    /// <summary>The files that this run has read or written, and what is wrong with their content; null where it is good.</summary>
    private readonly Dictionary<string, string?> _fileProblems = [];

    private static Files Files => World.Current.Files;
    private static Log Log => World.Current.Log;

    public string GetPath(string key) => _folder.PathOf(key);

    public void SetValue<T>(string key, T value)
    {
        if (string.IsNullOrEmpty(key)) throw new ArgumentException($"empty key for saving type: {typeof(T)}");
        SetValueByFullPath(GetPath(key), value);
    }

    public T GetValue<T>(string key, T defaultValue) => GetValueByFullPath(GetPath(key), defaultValue);

    public void SetValueByFullPath<T>(string fullPath, T value)
    {
        try
        {
            var bytes = serializer.Serialize(value);
            if (!_fileProblems.ContainsKey(fullPath)) GetValueByFullPath<T?>(fullPath, default);
            RenameUnreadableFile(fullPath);
            Files.WriteSoon(fullPath, bytes);
        }
        catch (Exception problem)
        {
            Log.Error(problem, fullPath);
        }
    }

    public T GetValueByFullPath<T>(string fullPath, T defaultValue)
    {
        try
        {
            var value = Files.Read(fullPath) is { } bytes ? serializer.Deserialize(bytes, defaultValue) : defaultValue;
            _fileProblems[fullPath] = null;
            return value;
        }
        catch (Exception problem)
        {
            if (Files.HasCopy(fullPath) && Files.SetAside(fullPath, problem.Message)) return GetValueByFullPath(fullPath, defaultValue);
            if (_fileProblems.GetValueOrDefault(fullPath) is null) Log.Warn($"{fullPath} cannot be read and counts as missing: {problem.Message}");
            _fileProblems[fullPath] = problem.Message;
            return defaultValue;
        }
    }

    /// <summary>Whatever is in the file.</summary>
    public bool HasKey<T>(string key) => Files.Exists(GetPath(key));

    public void Delete<T>(string key)
    {
        var path = GetPath(key);
        try
        {
            RenameUnreadableFile(path);
            if (Files.Exists(path)) Files.DeleteSoon(path);
            _fileProblems.Remove(path);     // every level has files of its own
        }
        catch (Exception problem)
        {
            Log.Error(problem, path);
        }
    }

    public void DeleteAll()
    {
        Files.Finish();
        try
        {
            if (Directory.Exists(_folder.Path))
            {
                // Each after its copy, so that nothing comes back if the game is killed now.
                foreach (var file in Directory.GetFiles(_folder.Path, "*", SearchOption.AllDirectories)) Files.Delete(file);
                Directory.Delete(_folder.Path, recursive: true);
            }
        }
        catch (Exception problem)
        {
            Log.Error(problem, _folder.Path);
        }
        _fileProblems.Clear();
    }

    /// <summary>Waits for the disk.</summary>
    public void ForceSave() => Files.Finish();

    private void RenameUnreadableFile(string path)
    {
        if (_fileProblems.GetValueOrDefault(path) is not { } problem) return;
        Files.SetAside(path, problem);
        _fileProblems[path] = null;
    }
}
