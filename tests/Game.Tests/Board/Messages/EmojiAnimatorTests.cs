/*
 * Checks the messages about check, checkmate and draw: their text and face, the lock on input, and
 * the callback at the end. The base class prepares the board, the locker and the profile, and the
 * tests then start a message and let time pass. Callbacks write into a shared list, so its content
 * shows both how often and in which order they ran.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class EmojiAnimatorTests : MessagesTest
{
    private readonly List<string> _heard = [];

    /// <summary>
    /// The faces are a list of allowed names, since the opponent's check may show one of two. A
    /// duration of 0 means that the time is not checked.
    /// </summary>
    [Theory]
    [InlineData(nameof(EmojiAnimator.ShowPlayerCheck), "Check!", "Glasses", true, 3.0)]
    [InlineData(nameof(EmojiAnimator.ShowOpponentCheck), "Check!", "Wow Oh", false, 0)]
    [InlineData(nameof(EmojiAnimator.ShowPlayerCheckmate), "Checkmate!", "Stars", true, 2.8)]
    [InlineData(nameof(EmojiAnimator.ShowOpponentCheckmate), "Checkmate!", "Oh", false, 2.5)]
    [InlineData(nameof(EmojiAnimator.ShowDraw), "Draw", "Hat", false, 3.224)]
    public void Each_message_shows_its_text_and_face_and_calls_back_once(
        string show,
        string text,
        string faces,
        bool confetti,
        double seconds
    )
    {
        var start = World.Clock.Frame;
        var end = 0;
        // The method is looked up by its name, because attributes can hold a string but not a
        // delegate.
        Delegate
            .CreateDelegate(typeof(Action<Action?>), Messages, show)
            .DynamicInvoke(() =>
            {
                end = World.Clock.Frame;
                // Records the lock at the moment of the callback: the input must be free before
                // the caller continues.
                _heard.Add(Locker.IsLocked ? "locked" : "free");
            });
        Run.Seconds(1);
        Assert.Equal(text, Run.Find<Label>("Message/Comment/Pill/Text").Text);
        Assert.Contains(Face, faces, StringComparison.Ordinal);
        Assert.Equal(confetti, Run.Find<Node>("Message/Confetti").Active);
        Assert.True(Locker.IsLocked);

        Run.Seconds(4);
        Assert.Equal(["free"], _heard);
        // The callback may come up to three frames late, but not early.
        if (seconds > 0)
            Assert.InRange((end - start) * TestRun.FrameSeconds, seconds, seconds + 3 * TestRun.FrameSeconds);
        Assert.False(Messages.Node.Active);
        Assert.Empty(Run.Find<Node>("Message/Comment/Face").Children);
    }

    [Fact]
    public void Faces_that_praise_the_player_alternate_also_after_a_restart()
    {
        // Starts near the end of the sequence to test the wrap: 4 gives Glasses, 5 gives Stars,
        // then 0 gives Hat and leaves 1 in the profile. The index is kept there, so the order
        // survives a restart.
        Profile.EmojiAnimationIndex = 4;
        var seen = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            Messages.ShowGsInter(null);
            Run.Seconds(0.5);
            seen.Add(Face);
            Assert.NotEqual("", Run.Find<Label>("Message/Comment/Pill/Text").Text);
            Run.Seconds(3);
        }
        Assert.Equal(["Glasses", "Stars", "Hat"], seen);
        Assert.Equal(1, Profile.EmojiAnimationIndex);

        Profile.EmojiAnimationIndex = 99; // from a damaged save, or from a version with more emojis
        Messages.ShowGsInter(() => _heard.Add("done"));
        Run.Seconds(4);
        Assert.Single(_heard);
    }

    [Fact]
    public void A_new_message_ends_the_previous_one()
    {
        Messages.ShowPlayerCheck(() => _heard.Add("check"));
        Run.Seconds(1);
        Messages.ShowPlayerCheckmate(() => _heard.Add("mate"));
        // The first callback runs during the second call, before any time passes, so no caller is
        // left waiting.
        Assert.Equal(["check"], _heard);
        Run.Seconds(1);
        Assert.Equal("Stars", Face);
        Assert.True(Locker.IsLocked);

        Run.Seconds(4);
        Assert.Equal(["check", "mate"], _heard);
        Assert.False(Locker.IsLocked);
    }

    [Fact]
    public void A_message_on_a_hidden_screen_still_calls_back()
    {
        Messages.ShowPlayerCheck(() => _heard.Add("done"));
        // Hiding the parent must not stop the message from finishing, or its caller would wait
        // forever and the input would stay locked.
        Run.Find<Node>("Screen").Active = false;
        Run.Seconds(4);
        Assert.Single(_heard);
        Assert.False(Locker.IsLocked);
    }

    /// <summary>
    /// The times fall into different parts of a message that takes 3 seconds. The callback must not
    /// run, because the scene it belongs to is gone.
    /// </summary>
    [Theory, InlineData(0.2), InlineData(0.6), InlineData(1.5), InlineData(2.8)]
    public void A_change_of_scene_during_a_message_unlocks_input_without_a_callback(double seconds)
    {
        Messages.ShowPlayerCheck(() => _heard.Add("done"));
        Run.Seconds(seconds);
        World.Scenes.Build = static (_, _) => { };
        World.Scenes.Load("another");
        Run.Frames(1);
        Assert.False(Locker.IsLocked);
        Run.Seconds(4);
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_message_does_not_release_the_locks_of_others()
    {
        // This lock belongs to the test and not to the message, so it must outlast it.
        Locker.LockInput(LockType.All);
        Messages.ShowDraw(null);
        Run.Seconds(4);
        Assert.False(Messages.Node.Active);
        Assert.True(Locker.IsLocked);
    }

    [Fact]
    public void Confetti_does_not_cover_the_face_and_its_text()
    {
        Messages.ShowPlayerCheckmate(null);
        Run.Seconds(1.3);
        Run.ComparePicture("message");
    }

    /// <summary>
    /// Fails unless exactly one face is present, so it also proves that an old face was removed.
    /// </summary>
    private string Face => Assert.Single(Run.Find<Node>("Message/Comment/Face").Children).Name;
}

/// <summary>
/// Repeats the checkmate picture in the dark scheme and with a language that is written from right
/// to left.
/// </summary>
public sealed class ArabicEmojiAnimatorTests() : MessagesTest(dark: true)
{
    [Fact]
    public void The_text_of_a_message_can_be_read_on_a_mirrored_screen()
    {
        Run.ChangeSystemSettings(language: "ar");
        Messages.ShowPlayerCheckmate(null);
        Run.Seconds(1.3);
        Run.ComparePicture("message-mirrored");
    }
}
