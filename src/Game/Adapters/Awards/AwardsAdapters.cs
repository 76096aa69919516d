using System.Globalization;
using KivoChess.Awards;
using KivoChess.LiveOps;

namespace KivoChess.Game;

/// <summary>Leads from a cup to its month. The daily challenge says how when it is set up; without it a cup leads nowhere.</summary>
public sealed class AwardsAdapterChallenges : IAwardsAdapterChallenges
{
    /// <summary>Opens the calendar on the month of this day. False when it does not open.</summary>
    public Func<DateTime, bool>? Calendar { get; set; }

    /// <summary>The year, the month, and how many of its days are done.</summary>
    public event Action<int, int, int>? OnProgressChanged;

    public void InvokeOnProgressChanged(int year, int month, int progress) => OnProgressChanged?.Invoke(year, month, progress);

    public bool OpenCalendar(int year, int month) =>
        year is >= 1 and <= 9999 && month is >= 1 and <= 12 && Calendar?.Invoke(new(year, month, 1)) == true;
}

/// <summary>Tells what players get in live events. Medals are among the awards by then: the events claim them.</summary>
public sealed class AwardsAdapterEvents
{
    public event Action<AwardEvent>? OnEventAwardChanged;

    public void Handle(int eventId, LiveOpsRewardItem_v3 reward)
    {
        var now = LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now);
        OnEventAwardChanged?.Invoke(new()
        {
            EventId = eventId, id = reward.Id.ToString(CultureInfo.InvariantCulture), award_type = AwardType.Event, IsPostcard = reward.Type == LiveOpsRewardType.Postcard,
            state = AwardState.Accepted, EventState = AwardEventState.Collected, received_timestamp = now, EndDateLong = now,
        });
    }
}

/// <summary>The game's own buttons are silent, and those of the awards go with them.</summary>
public sealed class AwardsAdapterSounds : IAwardsAdapterSounds
{
    public void SoundRequest(AwardsSoundPlacements placement) { }
}
