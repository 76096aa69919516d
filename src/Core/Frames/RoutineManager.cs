using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Runs the routines of plain objects, and those that shall outlive the view that starts them.</summary>
public sealed class RoutineManager : Component
{
    /// <summary>Null while no game is running.</summary>
    public static RoutineManager? Instance => SharedComponent.Get<RoutineManager>();

    public Routine? StartCor(IEnumerator<Wait> routine) => Start(routine);

    public void StopCor(Routine? routine) => routine?.Stop();
}

public sealed class RoutineManagerException : Exception
{
    public RoutineManagerException() { }
    public RoutineManagerException(string message) : base(message) { }
    public RoutineManagerException(string message, Exception inner) : base(message, inner) { }
}
