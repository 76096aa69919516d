/*
 * Checks which callbacks a confirmation or rejection runs, and that each registered one runs at
 * most once.
 */
namespace KivoChess.Game.Tests;

public sealed class MoveConfirmProviderTests : BoardTest
{
    [Fact]
    public void A_confirmation_counts_once_and_only_while_the_board_waits_for_it()
    {
        Confirming = true;
        Confirm.MoveConfirmed += () => Calls.Add("event");
        Confirm.SetMovePending();
        Confirm.AddConfirmCallback(() => Calls.Add("lesson"), dropOthers: false);
        Confirm.PlayerActionRequest();
        // Ignored at this stage, and it must not use up the "lesson" callback, which still runs
        // below.
        Confirm.ConfirmMove();
        Confirm.RejectMove();
        Assert.Empty(Calls);

        Confirm.AddConfirmCallback(() => Calls.Add("board"), dropOthers: false);
        Confirm.AddRejectedCallback(() => Calls.Add("old"), dropOthers: true);
        Confirm.AddRejectedCallback(() => Calls.Add("new"), dropOthers: true);
        // Runs the event first, then the callbacks in the order of their registration. The two
        // calls after it find nothing left to run.
        Confirm.ConfirmMove();
        Confirm.ConfirmMove();
        Confirm.RejectMove();
        Assert.Equal(["event", "lesson", "board"], Calls);
    }
}
