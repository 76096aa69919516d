using System.Security.Cryptography;
using System.Text;

namespace KivoChess.Formats;

public enum HashAlgorithmType
{
    MD5 = 0,
    SHA1 = 1,
    SHA256 = 2,
    SHA384 = 3,
    SHA512 = 4,
}

public static class HashUtils
{
    /// <summary>Returns the algorithm, or MD5 for an unknown value.</summary>
    public static HashAlgorithmName Create(HashAlgorithmType type) =>
        type switch
        {
            HashAlgorithmType.SHA1 => HashAlgorithmName.SHA1,
            HashAlgorithmType.SHA256 => HashAlgorithmName.SHA256,
            HashAlgorithmType.SHA384 => HashAlgorithmName.SHA384,
            HashAlgorithmType.SHA512 => HashAlgorithmName.SHA512,
            _ => HashAlgorithmName.MD5,
        };

    /// <summary>
    /// Returns the bytes as hexadecimal digits. With spaces, there is one after each complete group of four bytes.
    /// </summary>
    public static string HashToString(byte[] bytes, bool isLowerCase, bool withSpaces)
    {
        string text = isLowerCase ? Convert.ToHexStringLower(bytes) : Convert.ToHexString(bytes);
        return withSpaces
            ? string.Concat(text.Chunk(8).Select(group => new string(group) + (group.Length == 8 ? " " : "")))
            : text;
    }

    public static string GetHashDefaultEncoding(string text, HashAlgorithmType type) =>
        GetHash(text, Encoding.Default, type);

    public static string GetHashUtf8Encoding(string text, HashAlgorithmType type) => GetHash(text, Encoding.UTF8, type);

    public static string GetHashUnicodeEncoding(string text, HashAlgorithmType type) =>
        GetHash(text, Encoding.Unicode, type);

    /// <summary>
    /// Returns one hash for each file directly in the folder, or null for a file that cannot be read.
    /// </summary>
    public static byte[]?[] GetHashAllFilesInDirectory(string folder, HashAlgorithmType type) =>
        Directory.Exists(folder) ? [.. Directory.GetFiles(folder).Select(path => HashFile(path, type))] : [];

    public static bool CompareFilesByHash(string folder, string name0, string name1, HashAlgorithmType type) =>
        CompareFilesByHash(Path.Combine(folder, name0), Path.Combine(folder, name1), type);

    /// <summary>
    /// Returns whether two files have the same hash. Also returns false if a file is missing or cannot be read.
    /// </summary>
    public static bool CompareFilesByHash(string path0, string path1, HashAlgorithmType type) =>
        HashFile(path0, type) is { } hash0 && HashFile(path1, type) is { } hash1 && CompareByteHash(hash0, hash1);

    public static bool CompareByteHash(byte[] a1, byte[] a2) => a1.AsSpan().SequenceEqual(a2);

    private static string GetHash(string text, Encoding encoding, HashAlgorithmType type) =>
        Convert.ToHexStringLower(CryptographicOperations.HashData(Create(type), encoding.GetBytes(text)));

    private static byte[]? HashFile(string path, HashAlgorithmType type)
    {
        try
        {
            using var file = File.OpenRead(path);
            return CryptographicOperations.HashData(Create(type), file);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
