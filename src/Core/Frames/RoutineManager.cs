using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Runs routines for objects that are not components, and routines that must outlive the view that starts them.
/// </summary>
public sealed class RoutineManager : Component
{
    /// <summary>The shared instance, or null if no game is running.</summary>
    public static RoutineManager? Instance => SharedComponent.Get<RoutineManager>();

    public Routine? StartCor(IEnumerator<Wait> routine) => Start(routine);

    public void StopCor(Routine? routine) => routine?.Stop();
}

public sealed class RoutineManagerException : Exception
{
    public RoutineManagerException() { }

    public RoutineManagerException(string message)
        : base(message) { }

    public RoutineManagerException(string message, Exception inner)
        : base(message, inner) { }
}
