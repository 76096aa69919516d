using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>
/// Saves each record in its own file. Saving never waits for the disk and never throws. If a file cannot be read, its
/// backup copy is used. Without one, the record counts as missing, and the damaged file is renamed before it would be
/// overwritten.
/// </summary>
public sealed class KivoChessBinaryFileDataProvider(string rootPath, IBinarySerializer serializer) : IPathDataProvider
{
    private readonly StoreFolder _folder = new(rootPath);

    /// <summary>
    /// Files that were read or written in this run, each with the error in its content, or null if the content is
    /// valid.
    /// </summary>
    private readonly Dictionary<string, string?> _fileProblems = [];

    private static Files Files => World.Current.Files;
    private static Log Log => World.Current.Log;

    public string GetPath(string key) => _folder.PathOf(key);

    public void SetValue<T>(string key, T value)
    {
        if (string.IsNullOrEmpty(key))
            throw new ArgumentException($"empty key for saving type: {typeof(T)}");
        SetValueByFullPath(GetPath(key), value);
    }

    public T GetValue<T>(string key, T defaultValue) => GetValueByFullPath(GetPath(key), defaultValue);

    public void SetValueByFullPath<T>(string fullPath, T value)
    {
        try
        {
            var bytes = serializer.Serialize(value);
            if (!_fileProblems.ContainsKey(fullPath))
                GetValueByFullPath<T?>(fullPath, default);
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
            if (Files.HasCopy(fullPath) && Files.SetAside(fullPath, problem.Message))
                return GetValueByFullPath(fullPath, defaultValue);
            if (_fileProblems.GetValueOrDefault(fullPath) is null)
                Log.Warn($"{fullPath} cannot be read and counts as missing: {problem.Message}");
            _fileProblems[fullPath] = problem.Message;
            return defaultValue;
        }
    }

    /// <summary>Returns whether the file exists, even if it cannot be read.</summary>
    public bool HasKey<T>(string key) => Files.Exists(GetPath(key));

    public void Delete<T>(string key)
    {
        var path = GetPath(key);
        try
        {
            RenameUnreadableFile(path);
            if (Files.Exists(path))
                Files.DeleteSoon(path);
            _fileProblems.Remove(path); // otherwise the list would grow with each level that is played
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
                // `Delete` removes the backup copy of each file first, so that no old data returns if the game is
                // killed meanwhile.
                foreach (var file in Directory.GetFiles(_folder.Path, "*", SearchOption.AllDirectories))
                    Files.Delete(file);
                Directory.Delete(_folder.Path, recursive: true);
            }
        }
        catch (Exception problem)
        {
            Log.Error(problem, _folder.Path);
        }
        _fileProblems.Clear();
    }

    /// <summary>Waits until everything is written to the disk.</summary>
    public void ForceSave() => Files.Finish();

    private void RenameUnreadableFile(string path)
    {
        if (_fileProblems.GetValueOrDefault(path) is not { } problem)
            return;
        Files.SetAside(path, problem);
        _fileProblems[path] = null;
    }
}
