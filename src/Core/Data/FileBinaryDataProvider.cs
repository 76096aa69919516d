using System.Diagnostics.CodeAnalysis;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Core;

/// <summary>Saves byte arrays unchanged, in one file for each key.</summary>
public sealed class FileBinaryDataProvider(Files files, FileDataType dataType, string subfolder) : IBinaryDataProvider
{
    private readonly StoreFolder _folder = new(Path.Combine(GetPathForDataType(files, dataType), subfolder));

    /// <summary>
    /// Returns the folder for a type of data. Downloaded content has a folder outside the saved data, because it can be
    /// downloaded again.
    /// </summary>
    public static string GetPathForDataType(Files files, FileDataType dataType) =>
        dataType switch
        {
            FileDataType.GameSave => Path.Combine(files.Data, "save"),
            FileDataType.GameContent => Path.Combine(files.Home, ApplicationUtils.KivolaneData, "resources", "game"),
            FileDataType.OpsSave => Path.Combine(files.Data, "save", "ops"),
            FileDataType.OpsContent => Path.Combine(files.Home, ApplicationUtils.KivolaneData, "resources", "ops"),
            _ => throw new ArgumentException($"There is no save path for type: {dataType}"),
        };

    public string GetSaveKey(string key) => _folder.PathOf(key);

    public bool GetData(string key, [NotNullWhen(true)] out byte[]? data)
    {
        byte[]? read = null;
        TryRun(() => read = files.Read(GetSaveKey(key)));
        data = read;
        return data is not null;
    }

    public bool SaveData(string key, byte[] data) => TryRun(() => files.Write(GetSaveKey(key), data));

    /// <summary>Deletes the file of a key. Returns true also if there is none.</summary>
    public bool RemoveData(string key) =>
        TryRun(() =>
        {
            string path = GetSaveKey(key);
            if (File.Exists(path))
                File.Delete(path);
        });

    private static bool TryRun(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }
}
