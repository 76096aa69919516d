using System.Security.Cryptography;
using KivoChess.Formats;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>Describes a file that clients can download. It is created by the build or by the running service.</summary>
/// <param name="Tag">Hash of the content, which tells clients whether it has changed.</param>
/// <param name="Crc">Checksum with which clients check the downloaded file.</param>
internal sealed record Pack(string Name, string Ending, long Length, string Tag, uint Crc)
{
    /// <summary>
    /// Path below the address of a mirror. It contains the tag, because some clients never download the same path
    /// twice.
    /// </summary>
    [JsonIgnore]
    public string Path => $"{Tag}/{Name}{Ending}";

    public static Pack Create(string name, string ending, byte[] content) =>
        new(
            name,
            ending,
            content.Length,
            Convert.ToHexStringLower(SHA256.HashData(content)),
            CrcCalculator.GetCrc(content)
        );
}
