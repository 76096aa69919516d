/*
 * Checks how PlaybackController limits, repeats, replaces and mutes sounds. The settings from
 * "sounds/common" are added while the run starts, and without them the names used here would not
 * be known. The tests call static members, move time on with the run, and then read counts,
 * callbacks or the sound components of the world.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Sound;

public sealed class PlaybackControllerTests : IDisposable
{
    private readonly TestRun _run = TestRun.Start(world =>
        PlaybackController.AddSettings(world.Assets.Load<SoundEngineSettingsScriptable>("sounds/common"))
    );

    public void Dispose() => _run.Dispose();

    private enum Played
    {
        Tap,
    }

    [Fact]
    public void A_sound_ends_by_itself_and_has_a_limit_for_playing_at_the_same_time()
    {
        var finished = 0;
        for (var i = 0; i < 5; i++)
            PlaybackController.PlaySound("tap", firstPlayDelaySeconds: 0.5f, onPlaySoundFinished: () => finished++);
        // Five sounds are requested and three accepted. They count as playing during their delay,
        // and the two refused ones never call back, as the final count of 3 shows.
        Assert.Equal(3, PlaybackController.GetPlayingSounds("tap"));
        // At 0.6 seconds the delay of 0.5 has passed and the sounds are still running; at 1.0 they
        // have ended.
        _run.Seconds(0.6);
        Assert.Equal(3, PlaybackController.GetPlayingSounds("tap"));
        _run.Seconds(0.4);
        Assert.Equal((0, 3), (PlaybackController.GetPlayingSounds("tap"), finished));

        // None of the next three requests calls back: this one is stopped before its end, the
        // second has an unknown name, and Played.Tap is not taken for "tap". So the count stays at
        // 3.
        PlaybackController.PlaySound("tap", onPlaySoundFinished: () => finished++);
        PlaybackController.StopAllSounds("tap");
        PlaybackController.StopAllSounds("");
        PlaybackController.PlaySound("nobody knows it", onPlaySoundFinished: () => finished++);
        PlaybackController.PlaySound(Played.Tap, onPlaySoundFinished: () => finished++);
        _run.Seconds(2);
        Assert.Equal((0, 3), (PlaybackController.GetPlayingSounds("tap"), finished));
        Assert.Equal(3, _run.World.All<Engine.Sound>().Count()); // audio sources are reused
    }

    [Fact]
    public void A_repeated_sound_plays_until_it_is_stopped_and_the_last_one_is_stopped_first()
    {
        // A repeat time of 0 repeats the sound without a pause or an end.
        PlaybackController.PlaySound("tap", repeatTime: 0);
        PlaybackController.PlaySound("tap");
        PlaybackController.StopLastSound("tap");
        // If the repeated sound had been stopped instead, the single one would have ended within
        // these ten seconds and the count would be 0.
        _run.Seconds(10);
        Assert.Equal(1, PlaybackController.GetPlayingSounds("tap"));
        PlaybackController.StopAllSounds();
        Assert.Equal(0, PlaybackController.GetPlayingSounds("tap"));
    }

    [Fact]
    public void Of_two_sounds_with_the_same_name_the_one_with_the_higher_priority_is_played()
    {
        var clip = new AudioClipModel { AudioClip = _run.World.Assets.Load<SoundClip>("sounds/confirm") };
        // These settings reuse the name "tap" with another clip, so the clip that plays tells
        // which settings won.
        var better = new SoundEngineSettingsDynamic(
            [new() { Id = "tap", AudioClipModels = [clip] }],
            [],
            priority: 200
        );
        PlaybackController.AddSettings(better);
        Assert.Same(clip.AudioClip, Play());
        PlaybackController.RemoveSettings(better);
        Assert.NotSame(clip.AudioClip, Play());

        // The sound is stopped before returning, so that the next call does not find it still
        // playing.
        SoundClip? Play()
        {
            PlaybackController.PlaySound("tap");
            var played = _run.World.First<Engine.Sound>()!.Clip;
            PlaybackController.StopAllSounds("tap");
            return played;
        }
    }

    [Fact]
    public void Sounds_are_muted_until_the_last_mute_reason_is_removed()
    {
        List<bool> told = [];
        PlaybackController.OnSoundMuteChanged += told.Add;
        PlaybackController.PlaySound("tap", repeatTime: 0);
        var source = _run.World.First<Engine.Sound>()!;
        PlaybackController.AddSoundMuteReason("settings");
        // A reason counts once however often it is added, so a single removal takes "settings"
        // away and "video" alone keeps the mute.
        PlaybackController.AddSoundMuteReason("settings");
        PlaybackController.AddSoundMuteReason("video");
        PlaybackController.RemoveSoundMuteReason("settings");
        PlaybackController.RemoveSoundMuteReason("never given");
        // A sound that starts during the mute must be muted too, not just those that were already
        // playing.
        PlaybackController.PlaySound("confirm");
        Assert.All(_run.World.All<Engine.Sound>(), one => Assert.True(one.Muted));
        PlaybackController.RemoveSoundMuteReason("video");
        // Listeners hear of the first reason and of the end of the last one, but not of the
        // changes between.
        Assert.Equal([true, false], told);
        Assert.False(source.Muted);
        Assert.False(PlaybackController.MusicMute);
    }
}
