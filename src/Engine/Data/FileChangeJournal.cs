using System.Security.Cryptography;

namespace KivoChess.Engine;

/// <summary>
/// Reads and writes a file with several changes that belong together. It is written before the first change is applied.
/// If the game is killed, the next start applies them all, so that for example a match never counts a round that is not
/// saved as finished.
/// </summary>
internal static class FileChangeJournal
{
    /// <summary>Error codes for a full disk or a used-up quota on Linux, macOS and Windows.</summary>
    private static readonly int[] _diskFullErrors = [28, 122, 69, 112, 39];

    /// <summary>
    /// Writes the changes to the journal. Returns false if this fails, and the changes have to be applied without a
    /// journal. Throws if the disk is full.
    /// </summary>
    public static bool Write(string path, IReadOnlyList<FileChange> changes)
    {
        try
        {
            var journal = ToBytes(path, changes);
            using var file = new FileReplacement(path);
            file.Write(SHA256.HashData(journal));
            file.Write(journal);
            file.Commit();
            return true;
        }
        catch (Exception problem)
            when (problem is not IOException || !_diskFullErrors.Contains(problem.HResult & 0xFFFF))
        {
            return false;
        }
    }

    /// <summary>
    /// Returns the changes that an earlier run wrote to its journal. Empty if there is no journal, or a damaged one.
    /// </summary>
    public static IReadOnlyList<FileChange> Read(string path)
    {
        if (!File.Exists(path))
            return [];
        var bytes = File.ReadAllBytes(path);
        if (
            bytes.Length <= SHA256.HashSizeInBytes
            || !SHA256
                .HashData(bytes.AsSpan(SHA256.HashSizeInBytes))
                .AsSpan()
                .SequenceEqual(bytes.AsSpan(0, SHA256.HashSizeInBytes))
        )
            return [];
        using var reader = new BinaryReader(
            new MemoryStream(bytes, SHA256.HashSizeInBytes, bytes.Length - SHA256.HashSizeInBytes)
        );
        var changes = new FileChange[reader.ReadInt32()];
        for (var i = 0; i < changes.Length; i++)
        {
            var (kind, name) = (
                (FileChangeKind)reader.ReadByte(),
                Path.GetFullPath(reader.ReadString(), Path.GetDirectoryName(path)!)
            );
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
