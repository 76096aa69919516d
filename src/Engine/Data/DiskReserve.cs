using System.Security.Cryptography;

namespace KivoChess.Engine;

/// <summary>
/// Room that the game keeps for the day on which the disk is full. What is played then needs little: mostly the place of what it replaces, for the
/// moment in which both are there.
/// </summary>
internal sealed class DiskReserve(string path)
{
    private const int Bytes = 1024 * 1024;

    /// <summary>How Linux, macOS and Windows say that a disk is full, or a player's part of it.</summary>
    private static readonly int[] _full = [28, 122, 69, 112, 39];

    private bool _isChecked;

    public static bool IsFull(Exception problem) => problem is IOException && _full.Contains(problem.HResult & 0xFFFF);

    /// <summary>Once in a run, and only where there is room.</summary>
    public void Take()
    {
        if (_isChecked) return;
        _isChecked = true;
        if (File.Exists(path)) return;
        try
        {
            using var file = new FileReplacement(path);
            file.Write(RandomNumberGenerator.GetBytes(Bytes));      // some disks keep no room for zeros
            file.Commit(flushes: false);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>What the full disk refuses is done once more, in the room that was kept.</summary>
    public void Use(Action write)
    {
        try { write(); }
        catch (IOException problem) when (IsFull(problem) && File.Exists(path))
        {
            File.Delete(path);
            write();
        }
    }
}
