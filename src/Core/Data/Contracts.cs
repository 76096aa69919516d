using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Core;

/// <summary>Saves values of any type by key. All data that is kept between runs goes through this interface.</summary>
public interface IDataProvider
{
    void SetValue<T>(string key, T value);

    /// <summary>Returns the saved value, or the default if there is none.</summary>
    T GetValue<T>(string key, T defaultValue);
    void Delete<T>(string key);
    void DeleteAll();
    bool HasKey<T>(string key);
    void ForceSave();
}

/// <summary>A data provider that also accepts the full path of a file instead of a key.</summary>
public interface IPathDataProvider : IDataProvider
{
    void SetValueByFullPath<T>(string fullPath, T value);
    T GetValueByFullPath<T>(string fullPath, T defaultValue);
}

/// <summary>Saves byte arrays by key. Its methods never throw, but return false if they fail.</summary>
public interface IBinaryDataProvider
{
    bool GetData(string key, [NotNullWhen(true)] out byte[]? data);
    bool SaveData(string key, byte[] data);
    bool RemoveData(string key);

    /// <summary>Returns the full path of the file for a key.</summary>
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
