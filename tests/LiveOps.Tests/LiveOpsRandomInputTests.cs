/*
 * Plays an event with random actions and checks after each one that nothing the player has won is
 * lost. RestlessGuest chooses the actions from a seed and uses the callbacks to stop or start the
 * service and to skip a day. Won levels are compared per event and awards as a set, both with the
 * state after the previous actions.
 */
using KivoChess.Awards;
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>Random taps, restarts and interruptions in an event.</summary>
public sealed class LiveOpsRandomInputTests
{
    [Theory]
    [InlineData(EventPlayer.DuringPostcardEvent, "phone-short", "en", 1)]
    [InlineData(EventPlayer.DuringMapEvent, "tablet", "ar", 2)]
    public void Random_actions_never_block_an_event_or_lose_a_level(
        string now,
        string device,
        string language,
        int seed
    )
    {
        using var player = new EventPlayer(
            now,
            TestPacks.WithMateInOneLevels,
            profile: DeviceProfile.Named(device),
            language: language
        );
        var run = player.Run;
        var restless = new RestlessGuest(run, seed, "Settings", "SetUp", "NewGame", "Daily", "Awards")
        {
            StopService = player.StopService,
            StartService = player.StartService,
            SleepUntilTomorrow = () => player.ComeBackOn($"{run.World.Clock.Local.AddDays(1):yyyy-MM-dd HH:mm:ss}"),
            Draggable = () => run.World.First<ScrollArea>(),
            Favourite = "Event/Content/EventBanner",
        };
        // Holds the last known number of won levels by event id, because another event with its
        // own count can become current when days are skipped.
        Dictionary<int, int> levels = [];
        HashSet<uint> medals = [];
        for (var i = 0; i < 700; i++)
        {
            restless.Act();
            if (EventPlayer.Event is { CanShowFullUi: true } current)
            {
                var count = EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete);
                // An event seen for the first time is compared with 0. A drop from 3 to 2 fails
                // and prints the actions that led there.
                Assert.True(
                    count >= levels.GetValueOrDefault(current.Id),
                    $"{levels.GetValueOrDefault(current.Id)} levels became {count} after {restless.Story}"
                );
                levels[current.Id] = count;
            }
            HashSet<uint> won =
            [
                .. AwardsManager.Instance!.DataManager.Data.EventModels.Select(award => award.AwardId),
            ];
            // Awards may be added but never disappear, even while no event can be shown.
            Assert.True(medals.IsSubsetOf(won), $"Lost {string.Join(", ", medals.Except(won))} after {restless.Story}");
            medals = won;
        }
        // Without this, a run in which no level was ever won would pass the checks above.
        Assert.True(levels.Values.Sum() > 0, "He never came to win anything");
    }
}
