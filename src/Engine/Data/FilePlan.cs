using System.Security.Cryptography;

namespace KivoChess.Engine;

/// <summary>
/// Several changes, written down before the first of them is made. Whoever finds them after the game was killed makes them all, so that a
/// match never counts a round that still waits to be played.
/// </summary>
internal static class FilePlan
{
    /// <summary>How Linux, macOS and Windows say that a disk is full, or a player's part of it.</summary>
    private static readonly int[] _diskFullErrors = [28, 122, 69, 112, 39];

    /// <summary>False where none can be written for another reason than a full disk: then it has to go without.</summary>
    public static bool Write(string path, IReadOnlyList<FileChange> changes)
    {
        try
        {
            var plan = ToBytes(path, changes);
            using var file = new FileReplacement(path);
            file.Write(SHA256.HashData(plan));
            file.Write(plan);
            file.Commit();
            return true;
        }
        catch (Exception problem) when (problem is not IOException || !_diskFullErrors.Contains(problem.HResult & 0xFFFF)) { return false; }
    }

    /// <summary>What an earlier run had begun. Nothing without a plan, or with a damaged one.</summary>
    public static IReadOnlyList<FileChange> Read(string path)
    {
        if (!File.Exists(path)) return [];
        var bytes = File.ReadAllBytes(path);
        if (bytes.Length <= SHA256.HashSizeInBytes || !SHA256.HashData(bytes.AsSpan(SHA256.HashSizeInBytes)).AsSpan().SequenceEqual(bytes.AsSpan(0, SHA256.HashSizeInBytes))) return [];
        using var reader = new BinaryReader(new MemoryStream(bytes, SHA256.HashSizeInBytes, bytes.Length - SHA256.HashSizeInBytes));
        var changes = new FileChange[reader.ReadInt32()];
        for (var i = 0; i < changes.Length; i++)
        {
            var (kind, name) = ((FileChangeKind)reader.ReadByte(), Path.GetFullPath(reader.ReadString(), Path.GetDirectoryName(path)!));
            var content = reader.ReadBytes(reader.ReadInt32());
            changes[i] = new(kind, name, kind == FileChangeKind.Write ? new(content) : null);
        }
        return changes;
    }

    private static byte[] ToBytes(string path, IReadOnlyList<FileChange> changes)
    {
        var content = new MemoryStream();
        using var writer = new BinaryWriter(content);
        writer.Write(changes.Count);
        foreach (var change in changes)
        {
            var bytes = change.Bytes?.Value ?? [];
            writer.Write((byte)change.Kind);
            writer.Write(Path.GetRelativePath(Path.GetDirectoryName(path)!, change.Path));
            writer.Write(bytes.Length);
            writer.Write(bytes);
        }
        return content.ToArray();
    }
}
