namespace KivoChess.Engine;

/// <summary>There is nothing to show a window on. The message is one line for the player.</summary>
public sealed class NoDisplayException(string reason) : Exception($"The game needs a display, and none could be opened: {reason}");
