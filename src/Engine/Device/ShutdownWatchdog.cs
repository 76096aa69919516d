using System.Diagnostics;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// Kills the process if the game should end but hangs. Otherwise it would stay invisible and block its folder for the
/// next start. Also notices when the desktop has disconnected the game, because the main thread may then wait for
/// events for ever and not notice it.
/// </summary>
internal sealed partial class ShutdownWatchdog : IDisposable
{
    /// <summary>
    /// Maximum time in which the game has to end. Counted in steps of one second, so that time in standby does not
    /// count.
    /// </summary>
    public const int MaxSeconds = 8;

    /// <summary>
    /// Additional seconds for a slow disk that is still saving. Most data is safe long before, because the plan of all
    /// changes is written first.
    /// </summary>
    private const int MaxDiskSeconds = 120;
    private const int KillSignal = 9;

    private readonly World _world;
    private readonly Window _window;
    private readonly Timer _timer;
    private int _seconds;
    private int _diskSeconds;

    public ShutdownWatchdog(World world, Window window)
    {
        _world = world;
        _window = window;
        _timer = new(_ => Check(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
    }

    private void Check()
    {
        if (!_world.IsQuitting && _window.IsDisconnected)
            _world.Quit();
        if (!_world.IsQuitting)
            return;
        if (_world.Files.IsWriting && _diskSeconds++ < MaxDiskSeconds)
            return;
        _seconds++;
        if (_seconds == MaxSeconds - 1)
            // One second early, because logging may hang too.
            _world.Log.Warn("The game should have ended, but it hangs");
        if (_seconds >= MaxSeconds)
            EndProcess();
    }

    /// <summary>
    /// Kills the process with a signal where there are signals. The runtime's own method would first wait for child
    /// processes and the terminal, which may be the ones that hang.
    /// </summary>
    private static void EndProcess()
    {
        if (OperatingSystem.IsWindows())
            Process.GetCurrentProcess().Kill();
        else
            _ = SendSignal(Environment.ProcessId, KillSignal);
    }

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int SendSignal(int process, int signal);

    public void Dispose() => _timer.Dispose();
}
