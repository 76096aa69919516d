namespace KivoChess.Awards;

// The numbers are saved and sent, and some of the names too.

public enum AwardType
{
    None = 0,
    Challenge = 1,
    Event = 2,
}

/// <summary>
/// State of an award. Locked is the cup of a month that is not complete yet, and Accepted is an award that was won.
/// </summary>
public enum AwardState
{
    None = 0,
    Hidden = 1,
    Locked = 2,
    Wait = 3,
    Accepted = 4,
}

/// <summary>The two pictures that every award has.</summary>
public enum AwardResourceType
{
    Thumbnail = 0,
    Fullscreen = 1,
}

/// <summary>Kinds of awards that the player can win. There is a tab for each.</summary>
[Flags]
public enum ActiveOptions
{
    None = 0,
    Challenges = 1,
    Events = 2,
}

public enum AwardsTabType
{
    None = 0,
    Challenges = 1,
    Events = 2,
}

/// <summary>Origin of an award, as it is named in the catalogue.</summary>
public enum AwardBackendType
{
    liveops = 0,
    tournaments = 1,
    dc = 2,
}
