using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace KivoChess.Core;

/// <summary>
/// Compact JSON as the game's records and servers have it: members under their own names, read in any case, enumerations
/// as numbers. Texts that look like dates stay texts. The library's first use costs a tenth of a second, so a provider
/// does not touch it before it is needed.
/// </summary>
public abstract class JsonProvider : IJsonProvider
{
    private protected abstract JsonSerializerSettings Settings { get; }

    public string ToJson(object? obj) => JsonConvert.SerializeObject(obj, Settings);
    public T? FromJson<T>(string json) => JsonConvert.DeserializeObject<T>(json, Settings);
    public object? FromJson(string json, Type type) => JsonConvert.DeserializeObject(json, type, Settings);
}

/// <summary>
/// Public fields and properties, and private ones that are marked. Lists are read without their gaps, so that no feature stumbles over
/// a damaged record. Arrays keep them: whether a server's answer can be believed is for others to say.
/// </summary>
public sealed class GeneralJsonProvider : JsonProvider
{
    private static readonly Lazy<JsonSerializerSettings> _settings = new(() => new() { DateParseHandling = DateParseHandling.None, ContractResolver = new ListsWithoutNulls() });

    private protected override JsonSerializerSettings Settings => _settings.Value;

    private sealed class ListsWithoutNulls : DefaultContractResolver
    {
        protected override JsonArrayContract CreateArrayContract(Type objectType)
        {
            var contract = base.CreateArrayContract(objectType);
            if (!objectType.IsArray) contract.OnDeserializedCallbacks.Add(static (read, _) => RemoveNulls(read));
            return contract;
        }

        private static void RemoveNulls(object read)
        {
            if (read is not IList list) return;
            for (var i = list.Count - 1; i >= 0; i--)
                if (list[i] is null) list.RemoveAt(i);
        }
    }
}

/// <summary>Public fields only.</summary>
public sealed class EngineJsonProvider : JsonProvider
{
    private static readonly Lazy<JsonSerializerSettings> _settings =
        new(() => new() { DateParseHandling = DateParseHandling.None, ContractResolver = new PublicFields() });

    private protected override JsonSerializerSettings Settings => _settings.Value;

    private sealed class PublicFields : DefaultContractResolver
    {
        protected override List<MemberInfo> GetSerializableMembers(Type objectType) =>
            [.. objectType.GetFields(BindingFlags.Public | BindingFlags.Instance)];
    }
}
