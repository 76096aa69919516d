namespace KivoChess.Desktop;

/// <summary>Faults of real advertisements. The settings file can name one of them to test how the game handles it.</summary>
internal enum AdFault
{
    None,
    /// <summary>No advertisement is available.</summary>
    NotReady,
    /// <summary>An advertisement is available but cannot be shown.</summary>
    Refused,
    /// <summary>The game is told that the advertisement starts, and later that there is none.</summary>
    NeverShown,
    /// <summary>The game is told that the advertisement starts, and gets no further message.</summary>
    Silent,
    /// <summary>The advertisement appears long after the game has stopped waiting for it.</summary>
    Late,
    /// <summary>The advertisement ends by itself before its time is over.</summary>
    BreaksOff,
    /// <summary>The player closes the advertisement, but the game is not told.</summary>
    EndNotTold,
    /// <summary>The game is told twice that the player has closed the advertisement.</summary>
    EndToldTwice,
    /// <summary>The messages to the game are not valid JSON.</summary>
    Garbled,
}
