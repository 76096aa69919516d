using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// X11 reads a table of all letters that take two keys whenever a program begins to talk to it, a twentieth of the game's start. Who has nothing
/// to type needs none.
/// </summary>
internal sealed class ComposeTable : IDisposable
{
    private const string TableVariable = "XCOMPOSEFILE";

    private ComposeTable() => _ = SDL_setenv_unsafe(TableVariable, "/dev/null", 0);

    /// <summary>Until this is disposed: programs that the game starts have letters of their own. Null if the player has chosen a table himself.</summary>
    public static ComposeTable? Skip() =>
        OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(TableVariable) is null ? new() : null;

    public void Dispose() => _ = SDL_unsetenv_unsafe(TableVariable);
}
