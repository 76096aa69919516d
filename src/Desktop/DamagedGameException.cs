namespace KivoChess.Desktop;

/// <summary>The game's own files are missing or damaged, and a page that says so would be one of them. The message is for the player.</summary>
/// <param name="cause">Its first sentence is for whoever helps him.</param>
internal sealed class DamagedGameException(Exception? cause = null) : Exception(
    "The game cannot start, because some of its own files are missing or damaged. Please install it again, as a whole folder."
    + (cause is null ? "" : $"\n\n{cause.GetBaseException().Message.Split(". ")[0]}"));
