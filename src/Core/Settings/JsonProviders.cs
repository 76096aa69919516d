using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace KivoChess.Core;

/// <summary>
/// Reads and writes compact JSON, as records and servers use it: enumerations as numbers, and texts that look like
/// dates as texts. Names are read in upper or lower case. The settings of the JSON library are created late, because
/// its first use takes 0.1 seconds.
/// </summary>
public abstract class JsonProvider : IJsonProvider
{
    private protected abstract JsonSerializerSettings Settings { get; }

    public string ToJson(object? obj) => JsonConvert.SerializeObject(obj, Settings);

    public T? FromJson<T>(string json) => JsonConvert.DeserializeObject<T>(json, Settings);

    public object? FromJson(string json, Type type) => JsonConvert.DeserializeObject(json, type, Settings);
}

/// <summary>
/// Reads and writes public members, and private ones with an attribute. Removes nulls from lists, so that features can
/// use damaged records. Keeps nulls in arrays, so that callers can check a server's response.
/// </summary>
public sealed class GeneralJsonProvider : JsonProvider
{
    private static readonly Lazy<JsonSerializerSettings> _settings = new(() =>
        new() { DateParseHandling = DateParseHandling.None, ContractResolver = new ListsWithoutNulls() }
    );

    private protected override JsonSerializerSettings Settings => _settings.Value;

    private sealed class ListsWithoutNulls : DefaultContractResolver
    {
        protected override JsonArrayContract CreateArrayContract(Type objectType)
        {
            var contract = base.CreateArrayContract(objectType);
            if (!objectType.IsArray)
                contract.OnDeserializedCallbacks.Add(static (read, _) => RemoveNulls(read));
            return contract;
        }

        private static void RemoveNulls(object read)
        {
            if (read is not IList list)
                return;
            for (var i = list.Count - 1; i >= 0; i--)
                if (list[i] is null)
                    list.RemoveAt(i);
        }
    }
}

/// <summary>Reads and writes only public fields.</summary>
public sealed class EngineJsonProvider : JsonProvider
{
    private static readonly Lazy<JsonSerializerSettings> _settings = new(() =>
        new() { DateParseHandling = DateParseHandling.None, ContractResolver = new PublicFields() }
    );

    private protected override JsonSerializerSettings Settings => _settings.Value;

    private sealed class PublicFields : DefaultContractResolver
    {
        protected override List<MemberInfo> GetSerializableMembers(Type objectType) =>
            [.. objectType.GetFields(BindingFlags.Public | BindingFlags.Instance)];
    }
}
