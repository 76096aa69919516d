/*
 * Waits for the conditions for the start of an event, with timers for dates and with the app's
 * events for sessions, wins and the tutorial. StartChecking in the base class calls
 * OnStartChecking, which calls OnConditionReached at once if the condition is already met, and
 * otherwise sets the timer or subscribes. The app-based checkers also write the player's state
 * into the caller's conditionsProgress object. Once a condition is met, StopChecking in the base
 * class does nothing, so their handlers unsubscribe first.
 */
namespace KivoChess.LiveOps;

/// <summary>Checks whether the event's start date has come.</summary>
public sealed class LiveOpsTimeConditionChecker : LiveOpsConditionCheckerBase
{
    private TimerBehaviour.TimerData? _timerData;

    protected override void OnStartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    )
    {
        // Without a start date the condition is met at once.
        if (conditions.GetStartDate(out var date))
            _timerData = TimerBehaviour.Instance.SetupTimer(date, OnConditionReached);
        else
            OnConditionReached();
    }

    protected override void OnStopChecking() => TimerBehaviour.Instance.StopTimer(_timerData);
}

/// <summary>Checks whether enough days have passed since the installation. Every day begins at the same hour.</summary>
public sealed class LiveOpsDayAfterInstallConditionChecker(DateTime installDate, int startHour)
    : LiveOpsConditionCheckerBase
{
    private TimerBehaviour.TimerData? _timerData;

    protected override void OnStartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    )
    {
        // Days are counted from midnight of the install day, not from the time of installation.
        // With startHour 8 and one day, an installation on Monday at 23:00 meets the condition on
        // Tuesday at 08:00, nine hours later.
        if (conditions.DaysSinceInstall <= 0)
            OnConditionReached();
        else
            _timerData = TimerBehaviour.Instance.SetupTimer(
                installDate.Date.AddHours(startHour).AddDays(conditions.DaysSinceInstall),
                OnConditionReached
            );
    }

    protected override void OnStopChecking() => TimerBehaviour.Instance.StopTimer(_timerData);
}

/// <summary>Checks whether the game was opened often enough.</summary>
public sealed class LiveOpsSessionConditionChecker(ILiveOpsAppStateSender app) : LiveOpsConditionCheckerBase
{
    private int _target;
    private LiveopsEventConditionsMeta _current = null!;

    protected override void OnStartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    )
    {
        _target = conditions.SessionsSinceInstall;
        _current = conditionsProgress;
        // The app's number replaces a stored count here, and OnSessionChanged then counts up
        // without asking the app again. With a target of 3 and SessionNumber 1, the second
        // SessionChanged meets the condition.
        _current.SessionsSinceInstall = app.SessionNumber;
        if (_current.SessionsSinceInstall >= _target)
        {
            OnConditionReached();
            return;
        }
        OnProgressChanged();
        app.SessionChanged += OnSessionChanged;
    }

    protected override void OnStopChecking() => app.SessionChanged -= OnSessionChanged;

    private void OnSessionChanged()
    {
        if (++_current.SessionsSinceInstall < _target)
        {
            OnProgressChanged();
            return;
        }
        // Has to come before OnConditionReached, whose callback may run any code, and after which
        // StopChecking no longer unsubscribes.
        OnStopChecking();
        OnConditionReached();
    }
}

/// <summary>Checks whether the player has won enough ordinary matches.</summary>
public sealed class LiveOpsLevelsNeedConditionChecker(ILiveOpsAppStateSender app) : LiveOpsConditionCheckerBase
{
    private int _target;
    private LiveopsEventConditionsMeta _current = null!;

    protected override void OnStartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    )
    {
        _target = conditions.LevelsNeed;
        _current = conditionsProgress;
        _current.LevelsNeed = app.LevelsComplete;
        if (_current.LevelsNeed >= _target)
            OnConditionReached();
        else
            app.NotLiveOpsLevelComplete += OnLevelComplete;
    }

    protected override void OnStopChecking() => app.NotLiveOpsLevelComplete -= OnLevelComplete;

    private void OnLevelComplete()
    {
        // Reads the app's total again instead of adding one, so the app has to update
        // LevelsComplete before it raises the event.
        _current.LevelsNeed = app.LevelsComplete;
        if (_current.LevelsNeed < _target)
        {
            OnProgressChanged();
            return;
        }
        OnStopChecking();
        OnConditionReached();
    }
}

/// <summary>Checks whether the player has completed the game's tutorial.</summary>
public sealed class LiveOpsTutorialConditionChecker(ILiveOpsAppStateSender app) : LiveOpsConditionCheckerBase
{
    private LiveopsEventConditionsMeta _current = null!;

    protected override void OnStartChecking(
        LiveopsEventConditionsMeta conditions,
        LiveopsEventConditionsMeta conditionsProgress
    )
    {
        _current = conditionsProgress;
        // A flag already set in the progress is enough, even if the app reports the tutorial as
        // not completed.
        if (_current.AfterCompletingTutorial || app.IsTutorialComplete)
            SetReached();
        else
            app.TutorialComplete += OnTutorialComplete;
    }

    protected override void OnStopChecking() => app.TutorialComplete -= OnTutorialComplete;

    private void OnTutorialComplete()
    {
        OnStopChecking();
        SetReached();
    }

    private void SetReached()
    {
        // Set before the callback runs, so that its receiver already finds the flag in the
        // progress.
        _current.AfterCompletingTutorial = true;
        OnConditionReached();
    }
}
