using System.Runtime.Serialization;
using System.Text;
using System.Xml;

namespace KivoChess.Core;

/// <summary>Values as bytes: texts as UTF-8, blocks of bytes as they are, everything else in the platform's self-describing binary form.</summary>
public sealed class BinarySerializer : IBinarySerializer
{
    private static readonly XmlDictionaryReaderQuotas _quotas = Quotas();

    public byte[] Serialize<T>(T data) => Encode(data);

    /// <summary>The default when there are no bytes or they hold no such value.</summary>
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

    // As long as it likes, but never so deep that reading it overflows the stack.
    private static XmlDictionaryReaderQuotas Quotas()
    {
        var quotas = new XmlDictionaryReaderQuotas();
        XmlDictionaryReaderQuotas.Max.CopyTo(quotas);
        quotas.MaxDepth = 64;
        return quotas;
    }
}
