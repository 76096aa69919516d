/*
 * Checks how input locks add up, end and affect the board and the windows. The locker hands out a
 * lock object, which can be released through the locker or by itself, and the board's state and
 * the windows' group show the effect. Most tests start from InGame, which returns once the game is
 * idle and nothing is locked.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

public sealed class InputLockerTests
{
    /// <summary>Releases the locks in the order in which they were taken.</summary>
    [Theory]
    [InlineData(LockType.Game, LockType.UI)]
    [InlineData(LockType.UI, LockType.All)]
    [InlineData(LockType.All, LockType.Game)]
    public void Input_stays_locked_until_all_its_locks_are_released(LockType first, LockType second)
    {
        using var run = InGame();
        var (locker, board) = (Service<InputLocker>(), Service<GameInputManager>());
        var (one, other) = (locker.LockInput(first), locker.LockInput(second));
        // The lock types are flags, so two locks together block the union of their parts. With All
        // and then Game, releasing All frees the windows while the board stays blocked.
        Check(first | second);
        Assert.True(locker.RemoveInputLock(one));
        Check(second);
        other.Unlock();
        Check(LockType.None);
        // A lock that has already ended is not found any more, so removing it returns false.
        Assert.False(locker.RemoveInputLock(other));

        void Check(LockType locked)
        {
            Assert.Equal(locked != LockType.None, locker.IsLocked);
            Assert.Equal((locked & LockType.Game) != 0, board.State == GameInputState.Blocked);
            Assert.Equal((locked & LockType.UI) != 0, AreWindowsLocked);
        }
    }

    [Fact]
    public void Releasing_a_lock_that_has_already_ended_does_not_release_another()
    {
        using var run = InGame();
        var locker = Service<InputLocker>();
        var stale = locker.LockInput(LockType.All);
        // This ends the lock without going through its object, so "stale" now refers to a lock
        // that is gone. Unlocking it must not end the Game lock taken next.
        locker.UnlockInput();
        locker.LockInput(LockType.Game);
        stale.Unlock();
        Assert.True(locker.IsGamePlayInputLocked);
    }

    [Fact]
    public void The_end_of_a_lock_does_not_switch_on_buttons_that_were_off_for_another_reason()
    {
        using var run = InGame();
        var buttons = run.Find<Group>("Safe/NavBar");
        // The buttons are switched off before the lock begins. The end of the lock must keep that
        // setting, so they can be tapped again only after it is set back.
        buttons.TakesTouches = false;
        Service<InputLocker>().LockInput(LockType.UI).Unlock();
        Assert.False(run.CanTap("NavBar/Settings"));
        buttons.TakesTouches = true;
        Assert.True(run.CanTap("NavBar/Settings"));
    }

    /// <summary>
    /// A closed popup is still above the menu, but invisible. It must not receive touches when a lock is released.
    /// </summary>
    [Fact]
    public void After_a_lock_the_visible_buttons_can_be_clicked()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        SmallMessage.Open(run);
        SmallMessage.Close(run);
        Service<InputLocker>().LockInput(LockType.All).Unlock();
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
    }

    /// <summary>The old scene can no longer release its locks.</summary>
    [Fact]
    public void A_new_scene_ends_the_input_locks_of_the_last_one()
    {
        using var run = InGame();
        // The lock object is not kept, so nothing in this test releases it and the change of scene
        // has to end it.
        Service<InputLocker>().LockInput(LockType.All);
        SceneHelper.LoadScene(ProjectScenes.Menu);
        run.Until(() => run.Scene == "Menu");
        run.Tap("Continue");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        Assert.False(Service<InputLocker>().IsLocked);
    }

    private static bool AreWindowsLocked => Service<WindowsManager>().Canvas!.Node.Get<Group>()!.IsLocked;

    private static T Service<T>()
        where T : class => ProjectContext.Service<T>();

    /// <summary>
    /// The caller's name is passed on, so the run gets the name of the test and not of this helper.
    /// Waiting for an idle, unlocked game keeps locks from the start of the scene out of the
    /// checks.
    /// </summary>
    private static TestRun InGame([System.Runtime.CompilerServices.CallerMemberName] string test = "")
    {
        var run = MatchPlayer.Start(test: test);
        new MatchPlayer(run).StartFromMenu();
        run.Until(() => !Service<InputLocker>().IsLocked && Service<GameInputManager>().State == GameInputState.Idle);
        return run;
    }
}
