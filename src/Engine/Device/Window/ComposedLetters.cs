using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// X11 reads a table of all letters that take two keys whenever a program begins to talk to it, a twentieth of the game's start. Who has nothing
/// to type needs none.
/// </summary>
internal sealed class ComposedLetters : IDisposable
{
    private const string Table = "XCOMPOSEFILE";

    private ComposedLetters() => _ = SDL_setenv_unsafe(Table, "/dev/null", 0);

    /// <summary>Until this is disposed: programs that the game starts have letters of their own. Null if the player has chosen a table himself.</summary>
    public static ComposedLetters? LeaveOut() =>
        OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(Table) is null ? new() : null;

    public void Dispose() => _ = SDL_unsetenv_unsafe(Table);
}
