using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine.Tests.Device;

public sealed unsafe class SoundOutputTests : IDisposable
{
    private static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(20);

    private readonly TemporaryHome _home = new();
    private readonly Log _log = new(output: TextWriter.Null);
    private Process? _running;

    public void Dispose()
    {
        End();
        SetDriver("dummy");
        SDL_unsetenv_unsafe("PULSE_SERVER");
        _home.Dispose();
    }

    /// <summary>Uses the real sound system, but without an audible output.</summary>
    [Fact]
    public void Sounds_play_again_after_the_sound_server_has_restarted()
    {
        if (!OperatingSystem.IsLinux())
            throw new TestSkip("only Linux plays through such a server");
        var socket = Path.Combine(_home.Path, "native");
        SDL_setenv_unsafe("PULSE_SERVER", "unix:" + socket, 1);
        SetDriver("pulseaudio");
        var (server, voice, clip) = (
            new SoundOutput(_log, pretend: false),
            new Voice(),
            SoundClip.FromWav(SoundTests.OneSecondOfWav())
        );
        foreach (var _ in (ReadOnlySpan<int>)[1, 2])
        {
            Start(socket);
            Assert.True(SpinWait.SpinUntil(IsHeard, MaxWait));
            End();
            Assert.True(SpinWait.SpinUntil(HasNoticed, MaxWait));
        }

        bool HasNoticed()
        {
            server.Check();
            return !server.IsOpen;
        }

        bool IsHeard()
        {
            server.Silence(voice);
            server.Play(voice, clip, isWhole: true);
            Thread.Sleep(300);
            return voice.Stream is not null && SDL_GetAudioStreamQueued(voice.Stream) < clip.Samples.Length;
        }
    }

    /// <summary>
    /// A removed device may have queued calls for the main thread. They would crash if the sound system were already
    /// closed.
    /// </summary>
    [Fact]
    public void The_sound_system_is_closed_only_after_the_main_thread_has_run_its_calls()
    {
        using var world = new World(new() { Window = new("test", Offscreen: true) });
        _ = world.Window; // opening the window makes this thread the main thread
        var server = new SoundOutput(world.Log, pretend: true);
        var end = new Thread(() =>
        {
            server.Play(new(), SoundClip.FromWav(SoundTests.OneSecondOfWav()), isWhole: true);
            server.Close();
        });
        end.Start();
        Assert.False(end.Join(200));
        Assert.True(
            SpinWait.SpinUntil(
                () =>
                {
                    world.Frame();
                    return !end.IsAlive;
                },
                MaxWait
            )
        );
    }

    private void Start(string socket)
    {
        var start = new ProcessStartInfo(
            "pulseaudio",
            [
                "-n",
                "--daemonize=no",
                "--use-pid-file=no",
                "--exit-idle-time=-1",
                "--load=module-null-sink",
                $"--load=module-native-protocol-unix auth-anonymous=1 socket={socket}",
            ]
        )
        {
            RedirectStandardError = true,
            Environment = { ["XDG_RUNTIME_DIR"] = _home.Path, ["HOME"] = _home.Path },
        };
        try
        {
            _running = Process.Start(start);
        }
        catch (System.ComponentModel.Win32Exception)
        {
            throw new TestSkip("there is no pulseaudio");
        }
    }

    private void End()
    {
        _running?.Kill();
        _running?.WaitForExit();
        _running?.Dispose();
        _running = null;
    }

    private static void SetDriver(string name) =>
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, name, SDL_HintPriority.SDL_HINT_OVERRIDE);
}
