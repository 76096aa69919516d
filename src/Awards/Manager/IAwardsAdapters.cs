namespace KivoChess.Awards;

/// <summary>Gives the awards access to the daily challenge.</summary>
public interface IAwardsAdapterChallenges
{
    /// <summary>Opens the calendar at the month of a cup.</summary>
    /// <returns>False if there is no such month or no daily challenge. Nothing opens then.</returns>
    bool OpenCalendar(int year, int month);
}

public enum AwardsSoundPlacements
{
    click = 0,
}

/// <summary>Plays the sounds of the awards screen.</summary>
public interface IAwardsAdapterSounds
{
    void SoundRequest(AwardsSoundPlacements placement);
}
