namespace KivoChess.Engine;

/// <summary>
/// Changes to files, made by a worker thread: a flush takes longer than a frame has time. What was asked for within one frame is there as a
/// whole or not at all, whenever the game is killed; unless the disk takes some of it only. What it refuses stays here and is tried again, and
/// until then it is read from here.
/// Callable from any thread.
/// </summary>
internal sealed class FileChanges : IDisposable
{
    private const int RetryMilliseconds = 5000;

    private readonly List<FileChange> _pending = [];        // also the lock for all of this
    private readonly Timer _retryTimer;
    private readonly HashSet<string> _reportedPaths = [];        // what the disk has refused since all was well
    private readonly string _planPath;
    private readonly Log? _log;
    private IReadOnlyList<FileChange>? _planOnDisk;            // what our plan on the disk says, if there is one; it belongs to whoever works
    private int _readyCount;             // so many from the front; the others belong to a frame that goes on
    private bool _isGroupOpen;
    private volatile bool _isWorking;

    /// <param name="planPath">Where changes to several files are written down before the first of them is made.</param>
    public FileChanges(string planPath, Log? log)
    {
        (_planPath, _log) = (planPath, log);
        _retryTimer = new(_ => StartWorker());
        AppDomain.CurrentDomain.ProcessExit += OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException += OnProcessEnd;
    }

    /// <summary>A change is on its way to the disk. What the disk refuses counts only while it is tried.</summary>
    public bool IsWorking => _isWorking;

    public void Add(FileChange change)
    {
        lock (_pending) _pending.Add(change);
        StartWorker();
    }

    /// <summary>What comes from now on belongs together, until <see cref="EndGroup"/>.</summary>
    public void BeginGroup()
    {
        lock (_pending) _isGroupOpen = true;
    }

    public void EndGroup()
    {
        lock (_pending)
        {
            _isGroupOpen = false;
            if (_readyCount == _pending.Count) return;       // what was refused has its own time
        }
        StartWorker();
    }

    /// <summary>False when the file is as it is on the disk.</summary>
    /// <param name="bytes">What the file will hold; null when it will be gone.</param>
    public bool IsChanging(string path, out Lazy<byte[]>? bytes)
    {
        lock (_pending)
        {
            var change = _pending.FindLast(change => change.Path == path);
            bytes = change?.Bytes;
            return change is not null;
        }
    }

    /// <summary>Does what an earlier run had planned and not done, before anything else.</summary>
    public void FinishEarlierRun()
    {
        if (!File.Exists(_planPath)) return;
        _planOnDisk = [];      // also one that cannot be read has to go before anything newer is written
        _planOnDisk = FilePlan.Read(_planPath);
        lock (_pending) _pending.AddRange(_planOnDisk);
        Finish();
    }

    /// <summary>Returns when everything has been done, or at least tried once more.</summary>
    public void Finish() => Finish(includesOpenGroup: true);

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException -= OnProcessEnd;
        Finish();
        lock (_pending)
        {
            _pending.Clear();
            _readyCount = 0;
        }
        _retryTimer.Dispose();
    }

    /// <summary>A frame that a crash has cut short counts as one that never was.</summary>
    private void OnProcessEnd(object? sender, EventArgs e) => Finish(includesOpenGroup: !_isGroupOpen);

    private void Finish(bool includesOpenGroup)
    {
        lock (_pending)
        {
            while (_isWorking) Monitor.Wait(_pending);
            if (includesOpenGroup) _readyCount = _pending.Count;
            if (_readyCount == 0) return;
            _isWorking = true;
        }
        Work();
    }

    private void StartWorker()
    {
        lock (_pending)
        {
            if (!_isGroupOpen) _readyCount = _pending.Count;
            if (_isWorking || _readyCount == 0) return;
            _isWorking = true;
        }
        ThreadPool.QueueUserWorkItem(static changes => changes.Work(), this, preferLocal: false);
    }

    private void Work()
    {
        HashSet<string> refused = [];
        while (GetNextChanges(refused) is { Count: > 0 } changes)
        {
            try
            {
                if (_readyCount > 1 || _planOnDisk is not null) SavePlan();
                foreach (var change in changes) Apply(change, refused);
                if (refused.Count > 0 || _planOnDisk is not null) SavePlan();
            }
            catch (Exception problem)
            {
                // There is no room for all of it, and half of it would be worse than nothing.
                lock (_pending)
                {
                    Report(problem, _planPath, _pending.Take(_readyCount));
                    StopWorker(isAllDone: false);
                }
                return;
            }
        }
    }

    /// <summary>
    /// Writes down all that is still to be done, so that the next start makes up for it however this run ends: on Windows another program may
    /// hold a file until then. A file that is only to be set aside is looked at anew by then. A plan that says anything else has to go: it would undo what is newer.
    /// </summary>
    private void SavePlan()
    {
        FileChange[] changes;
        lock (_pending) changes = [.. _pending.Take(_readyCount)];
        changes = [.. changes.Where(change => change.Kind != FileChangeKind.SetAside || Array.FindLast(changes, other => other.Path == change.Path) != change)];
        if (changes.Length > 0 && (_planOnDisk?.SequenceEqual(changes) == true || FilePlan.Write(_planPath, changes))) _planOnDisk = changes;
        else if (_planOnDisk is not null)      // the laboratory writes beside the game, and leaves alone what that has planned
        {
            File.Delete(_planPath);
            _planOnDisk = null;
        }
    }

    /// <summary>What can be done now. When that is nothing, the work has ended.</summary>
    private List<FileChange> GetNextChanges(HashSet<string> failedPaths)
    {
        lock (_pending)
        {
            RemoveOutdated();
            var changes = _pending.Take(_readyCount).Where(change => !IsBlocked(change, failedPaths)).ToList();
            // After a file was given another name, its next version is written like any other.
            if (changes.FindIndex(static change => change.Kind == FileChangeKind.SetAside) is >= 0 and var aside) changes = [.. changes.Take(Math.Max(aside, 1))];
            if (changes.Count == 0) StopWorker(isAllDone: failedPaths.Count == 0);
            return changes;
        }
    }

    private void StopWorker(bool isAllDone)
    {
        _isWorking = false;
        if (isAllDone) _reportedPaths.Clear();
        else _retryTimer.Change(RetryMilliseconds, Timeout.Infinite);
        Monitor.PulseAll(_pending);
    }

    /// <summary>Of several versions of a file only the last one matters.</summary>
    private void RemoveOutdated()
    {
        HashSet<string> newer = [];
        for (var i = _readyCount - 1; i >= 0; i--)
        {
            if (_pending[i].Kind == FileChangeKind.SetAside || newer.Add(_pending[i].Path)) continue;
            _pending.RemoveAt(i);
            _readyCount--;
        }
    }

    private void Apply(FileChange change, HashSet<string> failedPaths)
    {
        if (IsBlocked(change, failedPaths)) return;
        try
        {
            change.Apply();
            lock (_pending)
            {
                _pending.Remove(change);
                _readyCount--;
            }
        }
        catch (Exception problem)
        {
            Report(problem, change.Path, [change]);
            failedPaths.Add(change.Path);
        }
    }

    /// <summary>
    /// A refused change holds up later ones of its file, and all that take a file away: what was in there may be what could not be written.
    /// </summary>
    private static bool IsBlocked(FileChange change, HashSet<string> failedPaths) =>
        failedPaths.Count > 0 && (change.Kind == FileChangeKind.Delete || failedPaths.Contains(change.Path));

    /// <summary>To the log only the first of them, and to its owner each file once.</summary>
    private void Report(Exception problem, string path, IEnumerable<FileChange> failedChanges)
    {
        if (_reportedPaths.Count == 0) _log?.Error(problem, path);
        foreach (var change in failedChanges)
            if (_reportedPaths.Add(change.Path)) change.Refused?.Invoke();
    }
}
