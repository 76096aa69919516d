using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// Keeps X11 from reading its table of letters that are typed with two keys, because that takes a twentieth of the
/// game's start. Only used if the game has no text to type.
/// </summary>
internal sealed class SkippedComposeTable : IDisposable
{
    private const string TableVariable = "XCOMPOSEFILE";

    private SkippedComposeTable() => _ = SDL_setenv_unsafe(TableVariable, "/dev/null", 0);

    /// <summary>
    /// Skips the table until the result is disposed, so that it does not affect programs started by the game. Returns
    /// null if the player has chosen a table.
    /// </summary>
    public static SkippedComposeTable? Start() =>
        OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(TableVariable) is null ? new() : null;

    public void Dispose() => _ = SDL_unsetenv_unsafe(TableVariable);
}
