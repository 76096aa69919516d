using System.Security.Cryptography;
using KivoChess.Formats;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>A file that clients download: made by the build, or just now.</summary>
/// <param name="Tag">The digest of its bytes: another one means new content, and the same one never does.</param>
/// <param name="Crc">For clients that check what they got.</param>
internal sealed record Pack(string Name, string Ending, long Length, string Tag, uint Crc)
{
    /// <summary>
    /// Its path below a mirror. New content has a new path, because some clients never ask again for one they have.
    /// </summary>
    [JsonIgnore] public string Path => $"{Tag}/{Name}{Ending}";

    public static Pack Create(string name, string ending, byte[] content) =>
        new(name, ending, content.Length, Convert.ToHexStringLower(SHA256.HashData(content)), CrcCalculator.GetCrc(content));
}
