using System.Runtime.Serialization;
using System.Text;
using System.Xml;

namespace KivoChess.Core;

/// <summary>
/// Converts values to bytes and back: texts as UTF-8, byte arrays unchanged, and all other types in .NET's binary XML
/// format.
/// </summary>
public sealed class BinarySerializer : IBinarySerializer
{
    private static readonly XmlDictionaryReaderQuotas _quotas = Quotas();

    public byte[] Serialize<T>(T data) => Encode(data);

    /// <summary>Returns the default if there are no bytes, or if they contain no value of this type.</summary>
    public T Deserialize<T>(byte[]? bytes, T defaultValue)
    {
        try
        {
            return bytes is null ? defaultValue : Decode<T>(bytes);
        }
        catch (SerializationException)
        {
            return defaultValue;
        }
    }

    public static byte[] Encode<T>(T data)
    {
        if (data is byte[] bytes)
            return bytes;
        if (typeof(T) == typeof(string))
            return Encoding.UTF8.GetBytes((string)(object)data!);
        var encoded = new MemoryStream();
        using (var writer = XmlDictionaryWriter.CreateBinaryWriter(encoded))
            new DataContractSerializer(typeof(T)).WriteObject(writer, data);
        return encoded.ToArray();
    }

    public static T Decode<T>(byte[] bytes)
    {
        if (typeof(T) == typeof(byte[]))
            return (T)(object)bytes;
        if (typeof(T) == typeof(string))
            return (T)(object)Encoding.UTF8.GetString(bytes);
        using var reader = XmlDictionaryReader.CreateBinaryReader(bytes, _quotas);
        return (T)new DataContractSerializer(typeof(T)).ReadObject(reader)!;
    }

    // Allows texts of any length, but limits the depth, so that reading cannot overflow the stack.
    private static XmlDictionaryReaderQuotas Quotas()
    {
        var quotas = new XmlDictionaryReaderQuotas();
        XmlDictionaryReaderQuotas.Max.CopyTo(quotas);
        quotas.MaxDepth = 64;
        return quotas;
    }
}
