namespace KivoChess.LiveOps;

/// <summary>Calls back once, when all conditions for the start of an event are met.</summary>
public sealed class LiveOpsEventStartConditionsManager(List<ILiveOpsConditionChecker>? checkers, Action onReached)
{
    private List<ILiveOpsConditionChecker>? _checkers = checkers;
    private Action? _conditionReached = onReached;

    /// <summary>Number of conditions that are not met yet.</summary>
    private int _count;

    public bool IsReached { get; private set; }
    public bool IsStarted { get; private set; }

    public void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress)
    {
        IsStarted = true;
        if (_checkers is not { Count: > 0 } checkers)
        {
            OnConditionReached();
            return;
        }
        _count = checkers.Count;
        for (var i = checkers.Count - 1; i >= 0; i--)
        {
            checkers[i].Initialize(static _ => { }, OnCheckerConditionReached);
            checkers[i].StartChecking(conditions, conditionsProgress);
        }
    }

    public void StopChecking()
    {
        if (!IsStarted || IsReached || _checkers is null)
            return;
        foreach (var checker in _checkers)
            checker.StopChecking();
        _checkers = null;
    }

    /// <summary>Treats all conditions as met without checking them, because the event has already started.</summary>
    public void ManualSetReached()
    {
        StopChecking();
        IsStarted = true;
        OnConditionReached();
    }

    private void OnCheckerConditionReached(ILiveOpsConditionChecker checker)
    {
        if (--_count == 0)
            OnConditionReached();
    }

    private void OnConditionReached()
    {
        _checkers = null;
        IsReached = true;
        var reached = _conditionReached;
        _conditionReached = null;
        reached?.Invoke();
    }
}
