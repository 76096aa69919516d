using System.Globalization;
using KivoChess.Awards;
using KivoChess.LiveOps;

namespace KivoChess.Game;

/// <summary>
/// Opens the calendar of the daily challenge on the month of a cup that the player has won. Does nothing for players
/// without the daily challenge.
/// </summary>
public sealed class AwardsAdapterChallenges : IAwardsAdapterChallenges
{
    /// <summary>
    /// Opens the calendar on the month of a date, and returns whether it has opened. Set by the daily challenge.
    /// </summary>
    public Func<DateTime, bool>? Calendar { get; set; }

    /// <summary>Raised with the year, the month, and the number of completed days.</summary>
    public event Action<int, int, int>? OnProgressChanged;

    public void InvokeOnProgressChanged(int year, int month, int progress) =>
        OnProgressChanged?.Invoke(year, month, progress);

    public bool OpenCalendar(int year, int month) =>
        year is >= 1 and <= 9999 && month is >= 1 and <= 12 && Calendar?.Invoke(new(year, month, 1)) == true;
}

/// <summary>Reports rewards from live events. The events have already saved the medals as awards.</summary>
public sealed class AwardsAdapterEvents
{
    public event Action<AwardEvent>? OnEventAwardChanged;

    public void Handle(int eventId, LiveOpsRewardItem_v3 reward)
    {
        var now = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
        OnEventAwardChanged?.Invoke(
            new()
            {
                EventId = eventId,
                id = reward.Id.ToString(CultureInfo.InvariantCulture),
                award_type = AwardType.Event,
                IsPostcard = reward.Type == LiveOpsRewardType.Postcard,
                state = AwardState.Accepted,
                EventState = AwardEventState.Collected,
                received_timestamp = now,
                EndDateLong = now,
            }
        );
    }
}

/// <summary>Plays no sounds, because the other buttons of the game are silent too.</summary>
public sealed class AwardsAdapterSounds : IAwardsAdapterSounds
{
    public void SoundRequest(AwardsSoundPlacements placement) { }
}
