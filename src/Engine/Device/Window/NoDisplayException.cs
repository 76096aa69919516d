namespace KivoChess.Engine;

/// <summary>Thrown if there is no display for a window. The message is one line for the player.</summary>
public sealed class NoDisplayException(string reason)
    : Exception($"The game needs a display, and none could be opened: {reason}");
