namespace KivoChess.Engine;

/// <summary>
/// Base class for replacements of the phone's native classes. Public methods can be called by their names through the
/// <see cref="NativeBridge"/>.
/// </summary>
public abstract class NativePlugin
{
    internal NativeBridge? Bridge { get; set; }

    /// <summary>
    /// Sends a message to the game. It arrives on the main thread in a later frame, never during this call.
    /// </summary>
    protected void Send(string name, string json) => Bridge?.Send(name, json);
}
