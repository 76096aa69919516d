using KivoChess.Awards;

namespace KivoChess.Game;

/// <summary>Leads from a cup to its month. The daily challenge says how when it is set up; without it a cup leads nowhere.</summary>
public sealed class AwardsAdapterChallenges : IAwardsAdapterChallenges
{
    /// <summary>Opens the calendar on the month of this day. False when it does not open.</summary>
    public Func<DateTime, bool>? Calendar { get; set; }

    public bool OpenCalendar(int year, int month) =>
        year is >= 1 and <= 9999 && month is >= 1 and <= 12 && Calendar?.Invoke(new(year, month, 1)) == true;
}

/// <summary>No button of this game can be heard, so those of the awards are silent, too.</summary>
public sealed class AwardsAdapterSounds : IAwardsAdapterSounds
{
    public void SoundRequest(AwardsSoundPlacements placement) { }
}
