using System.Diagnostics;
using System.Text;

namespace KivoChess.Engine;

/// <summary>
/// Two runs in one folder would overwrite each other's games. The first one holds a file open that nobody else can open then; a later one
/// leaves a call there with the link that it was to open, and the first comes to the front.
/// </summary>
public sealed class FolderOwner : IDisposable
{
    private const double CallCheckSeconds = 0.25;
    private const string LockName = "running", CallName = "running.call";
    /// <summary>In bytes. A call may come from any program of the player's.</summary>
    private const int MaxLinkBytes = 4096;
    /// <summary>By then a run that hangs while it ends was ended, too.</summary>
    private static readonly TimeSpan MaxResponseTime = TimeSpan.FromSeconds(LastResort.Patience + 4);

    /// <summary>How Linux, macOS and Windows say that another program holds a file.</summary>
    private static readonly int[] FileInUseErrors = [11, 35, 32];

    private readonly FileStream _lock;
    private readonly string _callPath;

    private FolderOwner(FileStream held, string call) => (_lock, _callPath) = (held, call);

    /// <param name="isTaken">Another run has the folder. Where no file can be made, nobody can have it, and there is nothing to overwrite either.</param>
    public static FolderOwner? Take(string folder, out bool isTaken)
    {
        isTaken = false;
        try
        {
            Directory.CreateDirectory(folder);
            var held = new FileStream(Path.Combine(folder, LockName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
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

    /// <summary>Whether a run that had the folder has ended.</summary>
    public static bool IsFree(string folder)
    {
        using var owner = Take(folder, out var isTaken);
        return !isTaken;
    }

    /// <summary>Asks the run that has the folder to show itself, and to open the link if there is one. False if it does not react, or ends.</summary>
    public static bool CallOwner(string folder, string? link = null)
    {
        var call = Path.Combine(folder, CallName);
        try
        {
            using (var file = new FileReplacement(call))        // it is read as soon as it is there
            {
                file.Write(Encoding.UTF8.GetBytes(link ?? ""));
                file.Commit(flushes: false);
            }
            for (var begun = Stopwatch.GetTimestamp(); File.Exists(call); Thread.Sleep(50))
                if (IsFree(folder) || Stopwatch.GetElapsedTime(begun) > MaxResponseTime) return false;
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>For the whole run: whoever starts the game once more finds it.</summary>
    /// <param name="open">Gets the link with which somebody has done that.</param>
    public IEnumerator<Wait> AnswerCalls(World world, Action<string> open)
    {
        while (true)
        {
            yield return Wait.RealSeconds(CallCheckSeconds);
            var look = Task.Run(ReadCall);      // in a folder on a network drive it takes longer than a frame has time
            yield return Wait.Until(() => look.IsCompleted);
            if (look.Result is not { } link) continue;
            world.Window.ComeToFront();
            if (link.Length > 0) open(link);
        }
    }

    /// <summary>Null without a call; "" for one without a link.</summary>
    private string? ReadCall()
    {
        if (!File.Exists(_callPath)) return null;
        try
        {
            var link = new byte[MaxLinkBytes + 1];
            int length;
            using (var file = File.OpenRead(_callPath)) length = file.ReadAtLeast(link, link.Length, throwOnEndOfStream: false);
            File.Delete(_callPath);
            return length > MaxLinkBytes ? "" : Encoding.UTF8.GetString(link, 0, length);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return null; }
    }

    public void Dispose() => _lock.Dispose();
}
