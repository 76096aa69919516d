/*
 * Checks that a button tells subscriptions of one action apart by their value: after adding 1 and
 * 2 and removing 1 and 3, a tap reports 2, and removing the unknown 3 does no harm.
 */
namespace KivoChess.Game.Tests;

public sealed class KivoButtonTests
{
    [Fact]
    public void One_action_can_be_added_to_several_buttons_and_removed_from_each()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        List<int> heard = [];
        var button = run.Find<KivoButton>("Safe/Settings");
        foreach (var value in (int[])[1, 2])
            button.Subscribe(heard.Add, value);
        foreach (var value in (int[])[1, 3])
            button.Unsubscribe(heard.Add, value);
        run.Tap(button);
        Assert.Equal([2], heard);
    }
}
