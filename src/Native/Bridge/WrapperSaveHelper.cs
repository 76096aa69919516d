using System.Buffers.Binary;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native;

/// <summary>
/// Saves small values. Each has two files, so that the older one can be read if the newer one is damaged. No method
/// throws.
/// </summary>
public static class WrapperSaveHelper
{
    private const int BackupCount = 1;
    private const string Extension = "bytes";

    private static readonly string[] _fileNames =
    [
        .. Enumerable.Range(0, BackupCount + 1).Select(slot => $"{slot}.{Extension}"),
    ];

    private static string Directory => Path.Combine(ApplicationUtils.SaveDirectory, "com.kivolane.wrappers");

    public static string GetDirectory(string key) => Path.Combine(Directory, key);

    /// <summary>Saves a time. A local time is adjusted when it is read in another time zone.</summary>
    public static void Save(string key, DateTime dateTime)
    {
        var bytes = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, dateTime.ToBinary());
        Save(key, bytes);
    }

    /// <summary>Saves the bytes, or deletes the key if there are none.</summary>
    public static void Save(string key, byte[]? bytes)
    {
        if (bytes is null or [])
        {
            Delete(key);
            return;
        }
        try
        {
            var path = GetFileNameToSave(key);
            World.Current.Files.Write(path, bytes);
            SetNewestWriteTime(path);
        }
        catch (Exception problem)
        {
            ReportProblem(HandledExceptionReason.write_exception, key, problem.Message);
        }
    }

    public static void Delete(string key)
    {
        try
        {
            foreach (var file in new DirectoryInfo(GetDirectory(key)).GetFiles())
                file.Delete();
        }
        catch (Exception problem)
        {
            ReportProblem(HandledExceptionReason.write_exception, key, "Delete. " + problem.Message);
        }
    }

    /// <summary>
    /// Reads the newest copy that is not damaged. Returns true with null if nothing was saved, and false if no copy can
    /// be read.
    /// </summary>
    public static bool TryToRead(string key, out byte[]? bytes)
    {
        bytes = null;
        var folder = new DirectoryInfo(GetDirectory(key));
        if (!folder.Exists)
            return true;
        var copies = folder.GetFiles("*." + Extension).OrderBy(file => file.Name, StringComparer.Ordinal);
        foreach (var file in copies.OrderByDescending(file => file.LastWriteTimeUtc))
        {
            try
            {
                bytes = File.ReadAllBytes(file.FullName);
                if (bytes.Length > 0)
                    return true;
                ReportProblem(HandledExceptionReason.no_data, file.Name, null);
            }
            catch (Exception problem)
            {
                ReportProblem(HandledExceptionReason.read_exception, file.Name, problem.Message);
            }
        }
        bytes = null;
        return false;
    }

    /// <summary>
    /// Reads a time. Returns false if it cannot be read. A time that was never saved is no error: the result is true,
    /// with the default value.
    /// </summary>
    public static bool TryToRead(string key, out DateTime dateTime)
    {
        dateTime = default;
        if (!TryToRead(key, out byte[]? bytes))
            return false;
        if (bytes is null)
            return true;
        if (bytes.Length != sizeof(long))
            return false;
        try
        {
            dateTime = DateTime.FromBinary(BinaryPrimitives.ReadInt64LittleEndian(bytes));
        }
        catch (ArgumentException)
        {
            // The bytes are not a valid date.
            return false;
        }
        return true;
    }

    /// <summary>Returns the file for the next save: one that does not exist yet, otherwise the older one.</summary>
    public static string GetFileNameToSave(string key)
    {
        var paths = _fileNames.Select(slot => Path.Combine(GetDirectory(key), slot)).ToArray();
        return Array.Find(paths, path => !File.Exists(path)) ?? paths.MinBy(File.GetLastWriteTimeUtc)!;
    }

    /// <summary>
    /// Gives the file the latest date, so that it counts as the newest even if the clock was set back.
    /// </summary>
    private static void SetNewestWriteTime(string path)
    {
        var others = _fileNames
            .Select(slot => Path.Combine(Path.GetDirectoryName(path)!, slot))
            .Where(other => other != path);
        var last = others.Max(File.GetLastWriteTimeUtc); // a missing file has a date in the distant past
        if (File.GetLastWriteTimeUtc(path) <= last)
            File.SetLastWriteTimeUtc(path, last.AddSeconds(2)); // some disks round dates to two seconds
    }

    private static void ReportProblem(HandledExceptionReason reason, string fileOrKey, string? message) =>
        KivoLaneAnalytics.WrappersException(nameof(WrapperSaveHelper), reason, fileOrKey, message);
}
