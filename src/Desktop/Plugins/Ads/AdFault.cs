namespace KivoChess.Desktop;

/// <summary>Everything that goes wrong with real advertisements. The settings file names one to try it out.</summary>
internal enum AdFault
{
    None,
    /// <summary>There is none to show.</summary>
    NotReady,
    /// <summary>There is one, but it will not show.</summary>
    Refused,
    /// <summary>It begins, and then there is none after all.</summary>
    NeverShown,
    /// <summary>It begins, and nothing is ever heard of it again.</summary>
    Silent,
    /// <summary>It appears long after the game has given it up.</summary>
    Late,
    /// <summary>It breaks off by itself.</summary>
    BreaksOff,
    /// <summary>The player closes it, but the game is not told.</summary>
    EndNotTold,
    /// <summary>The game is told twice.</summary>
    EndToldTwice,
    /// <summary>What the game is told makes no sense.</summary>
    Garbled,
}
