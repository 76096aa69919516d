namespace KivoChess.Desktop;

/// <summary>
/// Thrown if the game's own files are missing or damaged. The error page would need some of these files, so the message
/// is shown to the player without it.
/// </summary>
/// <param name="cause">The original error. Its first sentence is added to the message.</param>
internal sealed class DamagedInstallationException(Exception? cause = null)
    : Exception(
        "The game cannot start, because some of its own files are missing or damaged. Please install it again, "
            + "as a whole folder."
            + (cause is null ? "" : $"\n\n{cause.GetBaseException().Message.Split(". ")[0]}")
    );
