/*
 * Implements IJsonProvider for tests by passing each call to Newtonsoft.Json with its default
 * settings, so null becomes "null" and back.
 */
using Newtonsoft.Json;

namespace KivoChess.Core.Tests;

public sealed class PlainJson : IJsonProvider
{
    public string ToJson(object? obj) => JsonConvert.SerializeObject(obj);

    public T? FromJson<T>(string json) => JsonConvert.DeserializeObject<T>(json);

    public object? FromJson(string json, Type type) => JsonConvert.DeserializeObject(json, type);
}
