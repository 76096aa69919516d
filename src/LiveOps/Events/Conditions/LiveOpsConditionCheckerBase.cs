namespace KivoChess.LiveOps;

public delegate void LiveOpsConditionDelegate(ILiveOpsConditionChecker checker);

/// <summary>Watches one condition for the start of an event, and writes down how far the player has come with it.</summary>
public interface ILiveOpsConditionChecker
{
    bool IsReady { get; }
    bool IsStarted { get; }
    void Initialize(LiveOpsConditionDelegate progressChanged, LiveOpsConditionDelegate conditionReached);

    /// <summary>The condition may be met inside this call.</summary>
    void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress);

    /// <summary>Nothing is told any more.</summary>
    void StopChecking();
}

public abstract class LiveOpsConditionCheckerBase : ILiveOpsConditionChecker
{
    private LiveOpsConditionDelegate? _progressChanged, _conditionReached;

    public virtual bool IsReady { get; private set; }
    public virtual bool IsStarted { get; private set; }

    public virtual void Initialize(LiveOpsConditionDelegate progressChanged, LiveOpsConditionDelegate conditionReached) =>
        (_progressChanged, _conditionReached) = (progressChanged, conditionReached);

    public virtual void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress)
    {
        IsStarted = true;
        OnStartChecking(conditions, conditionsProgress);
    }

    public virtual void StopChecking()
    {
        if (!IsStarted || IsReady) return;
        (_progressChanged, _conditionReached) = (null, null);
        OnStopChecking();
    }

    protected abstract void OnStartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress);
    protected abstract void OnStopChecking();

    protected void OnProgressChanged() => _progressChanged?.Invoke(this);

    /// <summary>Told at most once.</summary>
    protected void OnConditionReached()
    {
        IsReady = true;
        var reached = _conditionReached;
        (_progressChanged, _conditionReached) = (null, null);
        reached?.Invoke(this);
    }
}
