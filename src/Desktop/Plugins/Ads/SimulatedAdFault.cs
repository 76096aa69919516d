namespace KivoChess.Desktop;

/// <summary>Faults of real ads. The settings file can name one of them to test how the game handles it.</summary>
internal enum SimulatedAdFault
{
    None,

    /// <summary>No ad is available.</summary>
    NotReady,

    /// <summary>An ad is available but cannot be shown.</summary>
    Refused,

    /// <summary>The ad is reported as started, and later as unavailable.</summary>
    NeverShown,

    /// <summary>The ad is reported as started, and nothing is reported after that.</summary>
    Silent,

    /// <summary>The ad appears long after the game has stopped waiting for it.</summary>
    Late,

    /// <summary>The ad ends by itself before its time is over.</summary>
    BreaksOff,

    /// <summary>The player closes the ad, but this is not reported to the game.</summary>
    EndNotTold,

    /// <summary>The player closes the ad, and this is reported twice.</summary>
    EndToldTwice,

    /// <summary>The messages to the game are not valid JSON.</summary>
    Garbled,
}
