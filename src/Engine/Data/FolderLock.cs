using System.Diagnostics;
using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// Makes sure that only one run of the game uses a folder, because two would overwrite each other's files. The first
/// run keeps a lock file open. A second run ends at once, but first writes a call file, which may contain a link. The
/// first run reads this file, comes to the front and opens the link.
/// </summary>
public sealed class FolderLock : IDisposable
{
    private const double CallCheckSeconds = 0.25;
    private const string LockName = "running";
    private const string CallName = "running.call";

    /// <summary>Maximum length of a link in bytes. Limited because other programs can write the file too.</summary>
    private const int MaxLinkBytes = 4096;

    /// <summary>
    /// Maximum time to wait for the first run. If that run hangs while it ends, the <see cref="ShutdownWatchdog"/>
    /// kills it within this time.
    /// </summary>
    private static readonly TimeSpan MaxResponseTime = TimeSpan.FromSeconds(ShutdownWatchdog.MaxSeconds + 4);

    /// <summary>Error codes for a file that another program has locked, on Linux, macOS and Windows.</summary>
    private static readonly int[] FileInUseErrors = [11, 35, 32];

    private readonly FileStream _lock;
    private readonly string _callPath;

    private FolderLock(FileStream held, string call)
    {
        _lock = held;
        _callPath = call;
    }

    /// <param name="isTaken">
    /// Whether another run uses the folder. False if no lock file can be created at all, because then there are no
    /// files to overwrite either.
    /// </param>
    public static FolderLock? Take(string folder, out bool isTaken)
    {
        isTaken = false;
        try
        {
            Directory.CreateDirectory(folder);
            var held = new FileStream(
                Path.Combine(folder, LockName),
                FileMode.OpenOrCreate,
                FileAccess.ReadWrite,
                FileShare.None
            );
            var call = Path.Combine(folder, CallName);
            File.Delete(call);
            return new(held, call);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            isTaken = problem is IOException && FileInUseErrors.Contains(problem.HResult & 0xFFFF);
            return null;
        }
    }

    /// <summary>Returns whether no run uses the folder.</summary>
    public static bool IsFree(string folder)
    {
        using var owner = Take(folder, out var isTaken);
        return !isTaken;
    }

    /// <summary>
    /// Asks the first run to come to the front, and to open the link if there is one. Returns false if the first run
    /// ends or does not react.
    /// </summary>
    public static bool CallOwner(string folder, string? link = null)
    {
        var call = Path.Combine(folder, CallName);
        try
        {
            // The call file is written in one step, because the first run may read it at any moment.
            using (var file = new FileReplacement(call))
            {
                file.Write(Encoding.UTF8.GetBytes(link ?? ""));
                file.Commit(flushes: false);
            }
            for (var begun = Stopwatch.GetTimestamp(); File.Exists(call); Thread.Sleep(50))
                if (IsFree(folder) || Stopwatch.GetElapsedTime(begun) > MaxResponseTime)
                    return false;
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Brings the game to the front whenever the player starts it again. Runs until the game ends.</summary>
    /// <param name="open">Called with the link that the second run was started with.</param>
    public IEnumerator<Wait> AnswerCalls(World world, Action<string> open)
    {
        while (true)
        {
            yield return Wait.RealSeconds(CallCheckSeconds);
            var look = Task.Run(ReadCall); // on another thread, because a network drive may need longer than a frame
            yield return Wait.Until(() => look.IsCompleted);
            if (look.Result is not { } link)
                continue;
            world.Window.ComeToFront();
            if (link.Length > 0)
                open(link);
        }
    }

    /// <summary>
    /// Returns the link that a second run has written, "" if it had no link, or null if there is no second run.
    /// </summary>
    private string? ReadCall()
    {
        if (!File.Exists(_callPath))
            return null;
        try
        {
            var link = new byte[MaxLinkBytes + 1];
            int length;
            using (var file = File.OpenRead(_callPath))
                length = file.ReadAtLeast(link, link.Length, throwOnEndOfStream: false);
            File.Delete(_callPath);
            return length > MaxLinkBytes ? "" : Encoding.UTF8.GetString(link, 0, length);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Dispose() => _lock.Dispose();
}
