/*
 * Runs BaseMusicController on a real mixer and checks the loop of a playlist, the switch between
 * playlists and a playlist without clips. The tests move time on with the run, then look at the
 * sound components of the world or ask the mixer how many sounds play under a playlist's id.
 */
using KivoChess.Engine;
using static KivoChess.Ui.SwitchPlaylistsTransitionType;

namespace KivoChess.Ui.Tests.Sound;

public sealed class BaseMusicControllerTests : IDisposable
{
    private readonly TestRun _run = TestRun.Start(_ => { });
    private readonly BaseMixerController _mixer;
    private readonly BaseMusicController _music;

    public BaseMusicControllerTests()
    {
        // Field initializers run before this body, so the world has started when the node is made.
        _mixer = new Node("Mixer").Add<BaseMixerController>();
        _music = new(_mixer, mute: false);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// The two clips differ in length, about 0.2 and 1.2 seconds, which lets a test tell from the
    /// length which one is playing.
    /// </summary>
    private MusicPlaylist Playlist(string id) =>
        new()
        {
            Id = id,
            AudioClipModels =
            [
                .. new[] { "tap", "confirm" }.Select(clip => new AudioClipModel
                {
                    AudioClip = _run.World.Assets.Load<SoundClip>($"sounds/{clip}"),
                }),
            ],
        };

    [Fact]
    public void A_playlist_plays_its_clips_in_an_endless_loop()
    {
        _music.PlayPlaylist(Playlist("calm"));
        var source = _run.World.First<Engine.Sound>()!;
        List<double> lengths = [];
        // A length is added when the clip changes, until there are five. The frame is advanced in
        // the loop header, so time also moves on after a "continue".
        for (SoundClip? last = null; lengths.Count < 5; _run.Frames(1))
        {
            if (source.Clip is not { } clip || clip == last)
                continue;
            lengths.Add(Math.Round(clip.Seconds, 1));
            last = clip;
        }
        Assert.Equal([0.2, 1.2, 0.2, 1.2, 0.2], lengths);
        _music.StopCurrentPlaylist();
        // Three seconds are longer than both clips together, so a loop that went on would have
        // started further clips by now.
        _run.Seconds(3);
        Assert.Equal(0, _mixer.GetPlayingSounds("calm"));
    }

    [Theory]
    [InlineData(Instant, Instant)]
    [InlineData(Instant, Crossfade)]
    [InlineData(Instant, FadeInFadeOut)]
    [InlineData(Crossfade, Crossfade)]
    [InlineData(Crossfade, Instant)]
    [InlineData(FadeInFadeOut, Crossfade)]
    [InlineData(FadeInFadeOut, Instant)]
    public void After_any_transitions_only_the_last_requested_playlist_plays(
        SwitchPlaylistsTransitionType first,
        SwitchPlaylistsTransitionType second
    )
    {
        _music.PlayPlaylist(Playlist("calm"));
        _run.Seconds(0.1);
        _music.PlayPlaylist(Playlist("quick"), first, 1, 1);
        _run.Seconds(0.3); // in the middle of a fade
        _music.PlayPlaylist(Playlist("late"), second, 1, 1);
        // This is longer than two fades of one second in a row, so the last switch is over before
        // the frames are counted.
        _run.Seconds(2.1);
        var heard = 0;
        for (var i = 0; i < 200; i++)
        {
            _run.Frames(1);
            Assert.Equal((0, 0), (_mixer.GetPlayingSounds("calm"), _mixer.GetPlayingSounds("quick")));
            heard += _mixer.GetPlayingSounds("late");
        }
        Assert.InRange(heard, 190, 200); // in nearly every frame, exactly one clip of the playlist plays
        // Three playlists were started, and the number of sound components must not grow beyond
        // that.
        Assert.InRange(_run.World.All<Engine.Sound>().Count(), 1, 3);
    }

    [Fact]
    public void A_playlist_without_clips_can_be_replaced()
    {
        // This playlist has no sound to fade out, yet the switch has to complete: 0.3 seconds
        // cover both fades of 0.1.
        _music.PlayPlaylist(new() { Id = "empty" });
        _music.PlayPlaylist(Playlist("calm"), FadeInFadeOut, 0.1f, 0.1f);
        _run.Seconds(0.3);
        Assert.Equal(1, _mixer.GetPlayingSounds("calm"));
    }
}
