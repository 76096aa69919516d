/*
 * Puts an element with a DailyChallengeObjectStateController on a page and checks for three
 * devices whether it is still active one frame later.
 */
using KivoChess.DailyChallenge;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class DailyChallengeObjectStateControllerTests
{
    [Theory]
    [InlineData("phone", true)]
    [InlineData("phone-short", false)]
    [InlineData("tablet", true)]
    public void Elements_without_enough_room_are_hidden_on_short_phones(string device, bool isThere)
    {
        using var run = TestRun.Start(static _ => { }, DeviceProfile.Named(device));
        var page = new Box("Page", run.World.Root);
        page.Add<Canvas>();
        // The box is inactive until its field and its parent are set, so the controller has both
        // when it becomes active.
        var extra = new Box("Extra") { Active = false };
        // The field is found by its name, so renaming it breaks this test only when it runs.
        Fields.Set(extra.Add<DailyChallengeObjectStateController>(), "parent", page);
        extra.SetParent(page);
        extra.Active = true;
        run.Frames(1);
        Assert.Equal(isThere, extra.Active);
    }
}
