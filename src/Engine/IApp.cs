namespace KivoChess.Engine;

/// <summary>An app that runs in a world. The desktop program and the tests start it in the same way.</summary>
public interface IApp
{
    /// <summary>
    /// Prepares the run and requests the first scene. The world is complete, but no frame has run yet.
    /// </summary>
    void Begin(World world);
}
