using System.Diagnostics;
using System.Runtime.InteropServices;

namespace KivoChess.Engine;

/// <summary>
/// Ends the process when the game should end and cannot. Nobody would see such a game, and it would keep its folder from the next start.
/// When a desktop goes or throws the game out, its libraries may ask for events for ever: then nobody but this hears of it.
/// </summary>
internal sealed partial class LastResort : IDisposable
{
    /// <summary>In seconds, counted one by one: a machine that slept meanwhile has not waited.</summary>
    public const int Patience = 8;
    /// <summary>So long a slow disk may take for what was played last, before that patience begins. Most of it is safe long before: the plan comes first.</summary>
    private const int PatienceWithDisk = 120;
    private const int Killed = 9;

    private readonly World _world;
    private readonly Window _window;
    private readonly Timer _watch;
    private int _waited, _waitedForDisk;

    public LastResort(World world, Window window)
    {
        (_world, _window) = (world, window);
        _watch = new(_ => Look(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
    }

    private void Look()
    {
        if (!_world.IsQuitting && _window.IsCutOff) _world.Quit();
        if (!_world.IsQuitting) return;
        if (_world.Files.IsWriting && _waitedForDisk++ < PatienceWithDisk) return;
        _waited++;
        if (_waited == Patience - 1) _world.Log.Warn("The game should have ended and hangs");      // a second early, because this may hang too
        if (_waited >= Patience) EndProcess();
    }

    /// <summary>Where there are signals, the runtime would first wait for its children and the terminal, and these may be what hangs.</summary>
    private static void EndProcess()
    {
        if (OperatingSystem.IsWindows()) Process.GetCurrentProcess().Kill();
        else _ = Signal(Environment.ProcessId, Killed);
    }

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int Signal(int process, int signal);

    public void Dispose() => _watch.Dispose();
}
