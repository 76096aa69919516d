/*
 * Compares pictures of a map with four stages of nine levels at three points of a player's way.
 * Play sets the progress, the map is then scrolled without animation where it allows that, and
 * half a second passes before each picture. All three pictures come from one map, so progress only
 * moves forward.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>Pictures of the event's map, without the rest of the screen.</summary>
public sealed class MapControllerPictureTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("tablet", "en", false)]
    public void The_map_looks_right_at_its_start_at_a_bridge_and_at_its_end(string device, string language, bool dark)
    {
        var (run, pack) = EventPack.Show("event-road", DeviceProfile.Named(device), language, dark);
        using var _ = run;
        var map = pack.BuildMap([9, 9, 9, 9], [9, 18, 27, 36]);
        Play(map, 1);
        map.GoToLevel(1, 0, isAnimated: false);
        run.Seconds(0.5);
        run.ComparePicture($"road-start-{device}-{language}");
        // Levels 0 to 16 are done and 17, the last of the second stage, is current.
        Play(map, 17);
        map.GetBridgeByIndex(0).SetState(isUnlocked: true, isAnimated: false, null);
        map.GoToBridge(2);
        run.Seconds(0.5);
        run.ComparePicture($"road-bridge-{device}-{language}");
        Play(map, 35);
        // Levels count from 0 across the stages: 35 is the last of 36, in stage 3.
        map.GoToLevel(35, 3, isAnimated: false);
        run.Seconds(0.5);
        run.ComparePicture($"road-goal-{device}-{language}");
    }

    private static void Play(MapController map, int done)
    {
        for (var i = 0; i <= done; i++)
            map.SetLevelState(i, i < done ? MapLevelStateType.Done : MapLevelStateType.Current);
    }
}
