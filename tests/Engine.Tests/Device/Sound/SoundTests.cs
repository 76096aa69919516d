namespace KivoChess.Engine.Tests.Device;

public sealed class SoundTests : IDisposable
{
    /// <summary>Maximum time for another thread to react.</summary>
    private static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(20);

    private readonly World _world = new(new() { Window = new("test", Offscreen: true) });

    public SoundTests()
    {
        _world.Clock.SetFixedStep(0.1);
        _world.Frame();
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0, 1, 10)]
    [InlineData(0, 2, 5)]
    [InlineData(0.5, 1, 15)]
    [InlineData(0.5, 0.5, 25)]
    public void A_sound_plays_from_the_call_to_its_last_sample_with_delay_and_pitch(
        float delay,
        float pitch,
        int frames
    )
    {
        var sound = NewSound();
        sound.Pitch = pitch;
        _world.Clock.Speed = 0; // sounds also play while the game's clock is stopped
        sound.Play(delay);
        for (var frame = 1; frame < frames; frame++)
            _world.Frame();
        Assert.True(sound.Playing);
        _world.Clock.SetFixedStep(0.11);
        _world.Frame();
        Assert.False(sound.Playing);
    }

    [Fact]
    public void A_looping_sound_plays_until_it_is_stopped_or_no_longer_loops()
    {
        var sound = NewSound();
        sound.Loop = true;
        sound.Play();
        for (var frame = 0; frame < 55; frame++)
            _world.Frame();
        Assert.True(sound.Playing);
        sound.Loop = false;
        for (var frame = 0; frame < 20; frame++)
            _world.Frame();
        Assert.False(sound.Playing);

        sound.Loop = true;
        sound.Play();
        sound.Node.Active = false;
        Assert.False(sound.Playing);
        sound.Play();
        Assert.False(sound.Playing);
    }

    [Fact]
    public void The_audio_device_is_closed_after_a_minute_of_silence_and_opened_for_the_next_sound()
    {
        var sound = NewSound();
        for (var time = 0; time < 2; time++)
        {
            sound.Play();
            for (var frame = 0; frame < 590; frame++)
                _world.Frame();
            Assert.True(SpinWait.SpinUntil(() => _world.Speakers.IsOpen, MaxWait));
            for (var frame = 0; frame < 40; frame++)
                _world.Frame();
            Assert.True(SpinWait.SpinUntil(() => !_world.Speakers.IsOpen, MaxWait));
        }
    }

    [Fact]
    public void A_changed_pitch_affects_only_the_rest_of_a_sound()
    {
        var sound = NewSound();
        sound.Play(delay: 0.2f);
        for (var frame = 0; frame < 7; frame++)
            _world.Frame(); // plays half of the clip
        sound.Pitch = 5;
        Assert.True(sound.Playing);
        _world.Clock.SetFixedStep(0.11);
        _world.Frame();
        Assert.False(sound.Playing);
    }

    [Fact]
    public void A_damaged_clip_is_refused_and_a_silent_one_ends_at_once()
    {
        Assert.Throws<InvalidDataException>(() => SoundClip.FromWav([]));
        Assert.Throws<InvalidDataException>(() => SoundClip.FromWav(OneSecondOfWav().AsSpan(0, 30)));
        var sound = NewSound();
        sound.Clip = new();
        sound.Play(delay: 0.15f);
        _world.Frame();
        Assert.True(sound.Playing);
        _world.Frame();
        Assert.False(sound.Playing);
    }

    private Sound NewSound()
    {
        var sound = new Node("speaker", _world.Root).Add<Sound>();
        sound.Clip = SoundClip.FromWav(OneSecondOfWav());
        return sound;
    }

    internal static byte[] OneSecondOfWav()
    {
        const int Rate = 8000;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        writer.Write(36 + Rate * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(Rate);
        writer.Write(Rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(Rate * 2);
        writer.Write(new byte[Rate * 2]);
        return file.ToArray();
    }
}
