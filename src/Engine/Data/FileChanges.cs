namespace KivoChess.Engine;

/// <summary>
/// Writes and deletes files on a worker thread, because waiting for the disk takes longer than a frame. If the game is
/// killed, either all changes of one frame are on the disk or none, unless a single file could not be written. Failed
/// changes are tried again. Until they succeed, <see cref="IsChanging"/> returns the new content. Callable from any
/// thread.
/// </summary>
internal sealed class FileChanges : IDisposable
{
    /// <summary>
    /// Pause before failed changes are tried again, for example on a full disk. No space is reserved for them, because
    /// the log, downloads and other programs would soon use it up.
    /// </summary>
    private const int RetryMilliseconds = 5000;

    private readonly List<FileChange> _pending = []; // also the lock for all fields
    private readonly Timer _retryTimer;

    // Files whose failure has been reported; cleared as soon as everything could be written.
    private readonly HashSet<string> _reportedPaths = [];
    private readonly string _journalPath;
    private readonly Log? _log;

    // Content of the journal file, or null if there is none; only used by the running worker.
    private IReadOnlyList<FileChange>? _journalOnDisk;

    // Number of changes at the start of the list that can be applied; the others belong to the current frame.
    private int _readyCount;
    private bool _isGroupOpen;
    private volatile bool _isWorking;

    /// <param name="journalPath">File that lists several changes before the first of them is applied.</param>
    public FileChanges(string journalPath, Log? log)
    {
        _journalPath = journalPath;
        _log = log;
        _retryTimer = new(_ => StartWorker());
        AppDomain.CurrentDomain.ProcessExit += OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException += OnProcessEnd;
    }

    /// <summary>Whether a worker is applying changes. False while a failed change waits for its next try.</summary>
    public bool IsWorking => _isWorking;

    public void Add(FileChange change)
    {
        lock (_pending)
            _pending.Add(change);
        StartWorker();
    }

    /// <summary>
    /// Starts a group of changes that belong together. They are applied after <see cref="EndGroup"/>.
    /// </summary>
    public void BeginGroup()
    {
        lock (_pending)
            _isGroupOpen = true;
    }

    public void EndGroup()
    {
        lock (_pending)
        {
            _isGroupOpen = false;
            if (_readyCount == _pending.Count)
                return; // only failed changes are left, and a timer tries them again
        }
        StartWorker();
    }

    /// <summary>Returns whether a change to the file is pending.</summary>
    /// <param name="bytes">New content of the file, or null if the file will be gone.</param>
    public bool IsChanging(string path, out Lazy<byte[]>? bytes)
    {
        lock (_pending)
        {
            var change = _pending.FindLast(change => change.Path == path);
            bytes = change?.Bytes;
            return change is not null;
        }
    }

    /// <summary>
    /// Applies the changes that an earlier run planned but did not finish. Has to run before any other change.
    /// </summary>
    public void FinishInterruptedChanges()
    {
        if (!File.Exists(_journalPath))
            return;
        _journalOnDisk = []; // not null, so that the journal file is deleted even if it is damaged
        _journalOnDisk = FileChangeJournal.Read(_journalPath);
        lock (_pending)
            _pending.AddRange(_journalOnDisk);
        Finish();
    }

    /// <summary>Waits until all changes have been applied, or at least tried again.</summary>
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

    /// <summary>
    /// Applies the pending changes when the process ends. The changes of a frame that a crash has interrupted are left
    /// out.
    /// </summary>
    private void OnProcessEnd(object? sender, EventArgs e) => Finish(includesOpenGroup: !_isGroupOpen);

    private void Finish(bool includesOpenGroup)
    {
        lock (_pending)
        {
            while (_isWorking)
                Monitor.Wait(_pending);
            if (includesOpenGroup)
                _readyCount = _pending.Count;
            if (_readyCount == 0)
                return;
            _isWorking = true;
        }
        Work();
    }

    private void StartWorker()
    {
        lock (_pending)
        {
            if (!_isGroupOpen)
                _readyCount = _pending.Count;
            if (_isWorking || _readyCount == 0)
                return;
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
                if (_readyCount > 1 || _journalOnDisk is not null)
                    SaveJournal();
                foreach (var change in changes)
                    Apply(change, refused);
                if (refused.Count > 0 || _journalOnDisk is not null)
                    SaveJournal();
            }
            catch (Exception problem)
            {
                // The disk is full, so the journal could not be saved. Nothing is written, because a part of the
                // changes would be worse than none.
                lock (_pending)
                {
                    Report(problem, _journalPath, _pending.Take(_readyCount));
                    StopWorker(isAllDone: false);
                }
                return;
            }
        }
    }

    /// <summary>
    /// Saves the remaining changes to the journal file, so that the next start can finish them if this run cannot. If
    /// none remain, deletes the file, because an outdated journal would undo newer changes.
    /// </summary>
    private void SaveJournal()
    {
        FileChange[] changes;
        lock (_pending)
            changes = [.. _pending.Take(_readyCount)];
        // A damaged file that is only to be renamed is left out, because the next start checks the file again.
        changes =
        [
            .. changes.Where(change =>
                change.Kind != FileChangeKind.SetAside
                || Array.FindLast(changes, other => other.Path == change.Path) != change
            ),
        ];
        if (
            changes.Length > 0
            && (_journalOnDisk?.SequenceEqual(changes) == true || FileChangeJournal.Write(_journalPath, changes))
        )
            _journalOnDisk = changes;
        else if (_journalOnDisk is not null) // never deletes the journal of another program in the same folder
        {
            File.Delete(_journalPath);
            _journalOnDisk = null;
        }
    }

    /// <summary>Returns the changes that can be applied now. If there are none, the worker stops.</summary>
    private List<FileChange> GetNextChanges(HashSet<string> failedPaths)
    {
        lock (_pending)
        {
            RemoveOutdated();
            var changes = _pending.Take(_readyCount).Where(change => !IsBlocked(change, failedPaths)).ToList();
            // A damaged file is renamed in a pass of its own, so that its next version is written afterwards.
            if (changes.FindIndex(static change => change.Kind == FileChangeKind.SetAside) is >= 0 and var aside)
                changes = [.. changes.Take(Math.Max(aside, 1))];
            if (changes.Count == 0)
                StopWorker(isAllDone: failedPaths.Count == 0);
            return changes;
        }
    }

    private void StopWorker(bool isAllDone)
    {
        _isWorking = false;
        if (isAllDone)
            _reportedPaths.Clear();
        else
            _retryTimer.Change(RetryMilliseconds, Timeout.Infinite);
        Monitor.PulseAll(_pending);
    }

    /// <summary>Removes changes to a file that has a newer change.</summary>
    private void RemoveOutdated()
    {
        HashSet<string> newer = [];
        for (var i = _readyCount - 1; i >= 0; i--)
        {
            if (_pending[i].Kind == FileChangeKind.SetAside || newer.Add(_pending[i].Path))
                continue;
            _pending.RemoveAt(i);
            _readyCount--;
        }
    }

    private void Apply(FileChange change, HashSet<string> failedPaths)
    {
        if (IsBlocked(change, failedPaths))
            return;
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
    /// Returns whether a change has to wait for a failed one. Later changes to the same file wait. So do all deletions,
    /// because the deleted file may be the only one with the content that could not be written.
    /// </summary>
    private static bool IsBlocked(FileChange change, HashSet<string> failedPaths) =>
        failedPaths.Count > 0 && (change.Kind == FileChangeKind.Delete || failedPaths.Contains(change.Path));

    /// <summary>Logs only the first failure. Reports each file once to the code that wanted to write it.</summary>
    private void Report(Exception problem, string path, IEnumerable<FileChange> failedChanges)
    {
        if (_reportedPaths.Count == 0)
            _log?.Error(problem, path);
        foreach (var change in failedChanges)
            if (_reportedPaths.Add(change.Path))
                change.Refused?.Invoke();
    }
}
