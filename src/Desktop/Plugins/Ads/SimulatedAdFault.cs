namespace KivoChess.Desktop;

/// <summary>Faults of real ads. The settings file can name one of them to test how the game handles it.</summary>
internal enum SimulatedAdFault
{
    None,

    /// <summary>No ad is available.</summary>
    NotReady,

    /// <summary>An ad is available but cannot be shown.</summary>
    Refused,

    /// <summary>
    /// The game's call to show the ad succeeds, but the ad does not appear. The game later gets the message that there
    /// is none.
    /// </summary>
    NeverShown,

    /// <summary>
    /// The game's call to show the ad succeeds, but the ad does not appear, and the game gets no message about it.
    /// </summary>
    Silent,

    /// <summary>The ad appears long after the game has stopped waiting for it.</summary>
    Late,

    /// <summary>The ad ends by itself before its time is over.</summary>
    BreaksOff,

    /// <summary>The player closes the ad, but the game gets no message about it.</summary>
    EndNotTold,

    /// <summary>The player closes the ad, and the game gets the message twice.</summary>
    EndToldTwice,

    /// <summary>The messages to the game are not valid JSON.</summary>
    Garbled,
}
