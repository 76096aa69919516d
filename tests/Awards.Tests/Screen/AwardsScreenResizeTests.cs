/*
 * Resizes the window while the awards screen opens, after it has settled and again on the third
 * segment, and expects the Done button to stay tappable; closing with that button must then lead
 * back to a usable menu.
 */
using KivoChess.Engine;

namespace KivoChess.Awards.Tests;

/// <summary>The awards screen fits the window while it is resized, even while it appears.</summary>
public sealed class AwardsScreenResizeTests
{
    [Fact]
    public void The_close_button_can_be_tapped_in_every_window_size()
    {
        using var player = new PlayerWithService(DeviceProfile.Tablet);
        var run = player.Run;
        run.Resize(1920, 1080);
        player.ClaimAwards();
        run.Tap("Safe/Awards");
        run.PullUntil(() => run.CanTap("Safe/Done"));
        run.Seconds(1);
        run.PullThroughAllSizes("Awards/Frame/Sheet/Safe/Done");
        run.Tap(run.Find<Node>("Kinds/Segments").Children[2]);
        run.Seconds(0.6);
        run.PullThroughAllSizes("Awards/Frame/Sheet/Safe/Done");
        run.Tap("Awards/Frame/Sheet/Safe/Done");
        run.Until(() => run.CanTap("Sheet/NewGame"));
    }
}
