using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>
/// Two runs in one folder would overwrite each other's games. The first one holds a file open that nobody else can open then; a later one
/// leaves a call there, and the first comes to the front.
/// </summary>
public sealed class FolderOwner : IDisposable
{
    private const double SecondsBetweenLooks = 0.25;
    private const string LockName = "running", CallName = "running.call";
    /// <summary>By then a run that hangs while it ends was ended, too.</summary>
    private static readonly TimeSpan LongestAnswer = TimeSpan.FromSeconds(LastResort.Patience + 4);

    /// <summary>How Linux, macOS and Windows say that another program holds a file.</summary>
    private static readonly int[] HeldByAnother = [11, 35, 32];

    private readonly FileStream _lock;
    private readonly string _call;

    private FolderOwner(FileStream held, string call) => (_lock, _call) = (held, call);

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
            isTaken = problem is IOException && HeldByAnother.Contains(problem.HResult & 0xFFFF);
            return null;
        }
    }

    /// <summary>Whether a run that had the folder has ended.</summary>
    public static bool IsFree(string folder)
    {
        using var owner = Take(folder, out var isTaken);
        return !isTaken;
    }

    /// <summary>Asks the run that has the folder to show itself. False if it does not react, or ends.</summary>
    public static bool Call(string folder)
    {
        var call = Path.Combine(folder, CallName);
        try
        {
            File.WriteAllText(call, "");
            for (var begun = Stopwatch.GetTimestamp(); File.Exists(call); Thread.Sleep(50))
                if (IsFree(folder) || Stopwatch.GetElapsedTime(begun) > LongestAnswer) return false;
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>For the whole run: whoever starts the game once more finds it.</summary>
    public IEnumerator<Wait> AnswerCalls(World world)
    {
        while (true)
        {
            yield return Wait.RealSeconds(SecondsBetweenLooks);
            if (IsCalled()) world.Window.ComeToFront();
        }
    }

    private bool IsCalled()
    {
        if (!File.Exists(_call)) return false;
        try { File.Delete(_call); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return false; }
        return true;
    }

    public void Dispose() => _lock.Dispose();
}
