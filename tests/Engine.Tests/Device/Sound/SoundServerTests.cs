using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine.Tests.Device;

/// <summary>Uses the real sound system, but without an audible output.</summary>
public sealed unsafe class SoundServerTests : IDisposable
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
