namespace KivoChess.Awards;

// The numbers are stored and sent, and some of the names as well.

public enum AwardType { None = 0, Challenge = 1, Event = 2 }

/// <summary>A locked award is a month in progress; an accepted one has been won.</summary>
public enum AwardState { None = 0, Hidden = 1, Locked = 2, Wait = 3, Accepted = 4 }

/// <summary>The two pictures that every award has.</summary>
public enum AwardResourceType { Thumbnail = 0, Fullscreen = 1 }

/// <summary>Which kinds of awards the player can win, and so which tabs there are.</summary>
[Flags]
public enum ActiveOptions { None = 0, Challenges = 1, Events = 2 }

public enum AwardsTabType { None = 0, Challenges = 1, Events = 2 }

/// <summary>Where an award of the catalogue comes from, as the catalogue spells it.</summary>
public enum AwardBackendType { liveops = 0, tournaments = 1, dc = 2 }
