using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Core;

/// <summary>Typed values by key: everything that outlives the run goes through this.</summary>
public interface IDataProvider
{
    void SetValue<T>(string key, T value);
    /// <summary>The stored value, or the default when nothing usable is stored.</summary>
    T GetValue<T>(string key, T defaultValue);
    void Delete<T>(string key);
    void DeleteAll();
    bool HasKey<T>(string key);
    void ForceSave();
}

/// <summary>A store that also takes the whole path of a file in place of a key.</summary>
public interface IPathDataProvider : IDataProvider
{
    void SetValueByFullPath<T>(string fullPath, T value);
    T GetValueByFullPath<T>(string fullPath, T defaultValue);
}

/// <summary>Blocks of bytes by key. No operation throws: false says that it did not work.</summary>
public interface IBinaryDataProvider
{
    bool GetData(string key, [NotNullWhen(true)] out byte[]? data);
    bool SaveData(string key, byte[] data);
    bool RemoveData(string key);
    /// <summary>The full path of the key's file.</summary>
    string GetSaveKey(string key);
}

public interface IBinarySerializer
{
    byte[] Serialize<T>(T data);
    T Deserialize<T>(byte[]? bytes, T defaultValue);
}

public interface IJsonProvider
{
    string ToJson(object? obj);
    T? FromJson<T>(string json);
    object? FromJson(string json, Type type);
}
