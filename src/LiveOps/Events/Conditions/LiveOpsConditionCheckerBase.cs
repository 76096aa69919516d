namespace KivoChess.LiveOps;

public delegate void LiveOpsConditionDelegate(ILiveOpsConditionChecker checker);

/// <summary>Checks one condition for the start of an event, and records how far the player is.</summary>
public interface ILiveOpsConditionChecker
{
    bool IsReady { get; }
    bool IsStarted { get; }
    void Initialize(LiveOpsConditionDelegate progressChanged, LiveOpsConditionDelegate conditionReached);

    /// <summary>
    /// Starts to check the condition. If it is already met, the callback runs before this method returns.
    /// </summary>
    void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress);

    /// <summary>Stops checking. No callbacks follow.</summary>
    void StopChecking();
}

public abstract class LiveOpsConditionCheckerBase : ILiveOpsConditionChecker
{
    private LiveOpsConditionDelegate? _progressChanged;
    private LiveOpsConditionDelegate? _conditionReached;

    public virtual bool IsReady { get; private set; }
    public virtual bool IsStarted { get; private set; }

    public virtual void Initialize(LiveOpsConditionDelegate progressChanged, LiveOpsConditionDelegate conditionReached)
    {
        _progressChanged = progressChanged;
        _conditionReached = conditionReached;
    }

    public virtual void StartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    )
    {
        IsStarted = true;
        OnStartChecking(conditions, conditionsProgress);
    }

    public virtual void StopChecking()
    {
        if (!IsStarted || IsReady)
            return;
        _progressChanged = null;
        _conditionReached = null;
        OnStopChecking();
    }

    protected abstract void OnStartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    );
    protected abstract void OnStopChecking();

    protected void OnProgressChanged() => _progressChanged?.Invoke(this);

    /// <summary>Runs the callback for the met condition, at most once.</summary>
    protected void OnConditionReached()
    {
        IsReady = true;
        var reached = _conditionReached;
        _progressChanged = null;
        _conditionReached = null;
        reached?.Invoke(this);
    }
}
