namespace KivoChess.Desktop;

/// <summary>The game's own files are missing or damaged, and a page that says so would be one of them. The message is for the player.</summary>
internal sealed class DamagedGameException() : Exception("The game cannot start, because some of its own files are missing or damaged. Please install it again, as a whole folder.");
