namespace KivoChess.Awards;

/// <summary>The daily challenge, as the awards see it.</summary>
public interface IAwardsAdapterChallenges
{
    /// <summary>Opens the calendar on the month of a cup.</summary>
    /// <returns>False when there is no such month, or no daily challenge: then nothing opens.</returns>
    bool OpenCalendar(int year, int month);
}

public enum AwardsSoundPlacements { click = 0 }

/// <summary>What the awards screen would like to be heard.</summary>
public interface IAwardsAdapterSounds
{
    void SoundRequest(AwardsSoundPlacements placement);
}
