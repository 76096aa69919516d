using System.Diagnostics;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// Ends the process when the game should end and cannot. Nobody would see such a game, and it would keep its folder from the next start.
/// When a desktop goes or throws the game out, its libraries may ask for events for ever: then nobody but this hears of it.
/// </summary>
internal sealed partial class ShutdownWatchdog : IDisposable
{
    /// <summary>In seconds, counted one by one: a machine that slept meanwhile has not waited.</summary>
    public const int MaxSeconds = 8;
    /// <summary>So long a slow disk may take for what was played last, before that patience begins. Most of it is safe long before: the plan comes first.</summary>
    private const int MaxDiskSeconds = 120;
    private const int KillSignal = 9;

    private readonly World _world;
    private readonly Window _window;
    private readonly Timer _timer;
    private int _seconds, _diskSeconds;

    public ShutdownWatchdog(World world, Window window)
    {
        (_world, _window) = (world, window);
        _timer = new(_ => Check(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
    }

    private void Check()
    {
        if (!_world.IsQuitting && _window.IsDisconnected) _world.Quit();
        if (!_world.IsQuitting) return;
        if (_world.Files.IsWriting && _diskSeconds++ < MaxDiskSeconds) return;
        _seconds++;
        if (_seconds == MaxSeconds - 1) _world.Log.Warn("The game should have ended and hangs");      // a second early, because this may hang too
        if (_seconds >= MaxSeconds) EndProcess();
    }

    /// <summary>Where there are signals, the runtime would first wait for its children and the terminal, and these may be what hangs.</summary>
    private static void EndProcess()
    {
        if (OperatingSystem.IsWindows()) Process.GetCurrentProcess().Kill();
        else _ = SendSignal(Environment.ProcessId, KillSignal);
    }

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int SendSignal(int process, int signal);

    public void Dispose() => _timer.Dispose();
}
