/*
 * Stores each value as a file of serialized bytes, whose path the store folder derives from the
 * key. The key-based methods work out that path and pass it to the full-path methods, which do the
 * reading and writing. Failures there do not reach the caller: a failed write is logged and a
 * failed read gives the default.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>Keeps each of the game's records in a file of its own.</summary>
public sealed class KivoChessBinaryFileDataProvider(string rootPath, IBinarySerializer serializer) : IPathDataProvider
{
    private readonly StoreFolder _folder = new(rootPath);

    private static Files Files => World.Current.Files;
    private static Log Log => World.Current.Log;

    public string GetPath(string key) => _folder.PathOf(key);

    public void SetValue<T>(string key, T value)
    {
        // Checked before the try block below is reached, so an empty key throws to the caller
        // instead of only being logged.
        if (string.IsNullOrEmpty(key)) throw new ArgumentException($"empty key for saving type: {typeof(T)}");
        SetValueByFullPath(GetPath(key), value);
    }

    public T GetValue<T>(string key, T defaultValue) => GetValueByFullPath(GetPath(key), defaultValue);

    public void SetValueByFullPath<T>(string fullPath, T value)
    {
        try
        {
            Files.Write(fullPath, serializer.Serialize(value));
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
            // A null result from the read means there are no bytes to decode, so the caller gets
            // its own default back.
            return Files.Read(fullPath) is { } bytes ? serializer.Deserialize(bytes, defaultValue) : defaultValue;
        }
        catch (Exception)
        {
            return defaultValue;
        }
    }

    public bool HasKey<T>(string key) => File.Exists(GetPath(key));

    public void Delete<T>(string key) => File.Delete(GetPath(key));

    public void DeleteAll() => Directory.Delete(_folder.Path, recursive: true);

    public void ForceSave()
    {
    }
}
