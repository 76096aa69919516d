using System.Runtime.Serialization;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Core;

/// <summary>Saves each value in its own file. Subclasses convert the values to bytes.</summary>
public abstract class FileDataProvider : IPathDataProvider
{
    private readonly StoreFolder _folder;
    private readonly string _extension;

    /// <param name="prepath">Folder for the files.</param>
    /// <param name="extension">Extension of the files without the dot, or an empty text.</param>
    protected FileDataProvider(Files files, Log log, string prepath, string extension = "")
    {
        ArgumentException.ThrowIfNullOrEmpty(prepath);
        Files = files;
        Log = log;
        _folder = new StoreFolder(prepath);
        _extension = extension.Length == 0 ? "" : "." + extension;
    }

    protected Files Files { get; }
    protected Log Log { get; }

    public string GetPath(string key) => _folder.PathOf(key + _extension);

    public void SetValue<T>(string key, T value) => SetValueByFullPath(GetPath(key), value);

    public T GetValue<T>(string key, T defaultValue) =>
        string.IsNullOrEmpty(key) ? defaultValue : GetValueByFullPath(GetPath(key), defaultValue);

    /// <summary>
    /// Saves a value. If it cannot be converted, the error is logged and the old value stays. Errors of the disk are
    /// thrown.
    /// </summary>
    public virtual void SetValueByFullPath<T>(string fullPath, T value)
    {
        byte[]? bytes;
        try
        {
            bytes = Encode(value);
        }
        catch (SerializationException problem)
        {
            Log.Error("Failed to serialize. Reason: " + problem.Message);
            return;
        }
        if (bytes is null)
            Remove(fullPath);
        else
            Files.Write(fullPath, bytes);
    }

    public T GetValueByFullPath<T>(string fullPath, T defaultValue)
    {
        try
        {
            return Files.Read(fullPath) is { } bytes ? Decode<T>(bytes) : defaultValue;
        }
        catch (Exception problem) when (problem is SerializationException or InvalidDataException)
        {
            Log.Error("Failed to deserialize. Reason: " + problem.Message);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Info(problem.Message);
        }
        return defaultValue;
    }

    public bool HasKey<T>(string key) => File.Exists(GetPath(key));

    public void Delete<T>(string key) => Remove(GetPath(key));

    public void DeleteAll()
    {
        if (!Directory.Exists(_folder.Path))
            return;
        foreach (string path in Directory.GetFiles(_folder.Path, "*" + _extension))
            File.Delete(path);
    }

    /// <summary>Does nothing, because <see cref="SetValue"/> writes to the disk at once.</summary>
    public void ForceSave() { }

    /// <summary>Converts a value to bytes. Returns null if the file should be deleted instead.</summary>
    protected abstract byte[]? Encode<T>(T value);

    protected abstract T Decode<T>(byte[] bytes);

    private static void Remove(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
    }
}
