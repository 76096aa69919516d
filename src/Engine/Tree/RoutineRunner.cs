namespace KivoChess.Engine;

/// <summary>Takes all routines through the frame, in the order in which they were started.</summary>
internal sealed class RoutineRunner(World world)
{
    private readonly List<Routine> _routines = [];

    /// <summary>Counts the ends of frames, so that a wait for one cannot end in the pass in which it began.</summary>
    public int EndOfFrameCount { get; private set; }

    /// <summary>Runs the first step at once. It may already stop the routine, or deactivate its owner.</summary>
    public Routine Start(IEnumerator<Wait> steps, Component? owner)
    {
        var routine = new Routine(world, steps, owner);
        _routines.Add(routine);
        routine.Step();
        return routine;
    }

    public void StopOwnedBy(Component owner)
    {
        for (var i = 0; i < _routines.Count; i++)
            if (_routines[i].Owner == owner) _routines[i].Stop();
    }

    public void Run()
    {
        for (int i = 0, count = _routines.Count; i < count; i++) _routines[i].RunFrame();
        while (ContinueAfterRoutines()) { }
        _routines.RemoveAll(static routine => !routine.Running);
    }

    /// <summary>Who waited for a routine that just ended goes on in the same frame, whichever of the two was started first.</summary>
    private bool ContinueAfterRoutines()
    {
        var any = false;
        for (int i = 0, count = _routines.Count; i < count; i++) any |= _routines[i].ContinueAfterRoutine();
        return any;
    }

    public void RunEndOfFrame()
    {
        EndOfFrameCount++;
        for (int i = 0, count = _routines.Count; i < count; i++) _routines[i].RunEndOfFrame();
    }
}
