namespace KivoChess.Engine;

/// <summary>
/// Stands for one class of the phone's native side. Its public methods can be called through the <see cref="NativeBridge"/>,
/// by their names as they are spelled there.
/// </summary>
public abstract class NativePlugin
{
    internal NativeBridge? Bridge { get; set; }

    /// <summary>Tells the game something. It arrives on the main thread in a later frame, never inside the call that causes it.</summary>
    protected void Send(string name, string json) => Bridge?.Send(name, json);
}
