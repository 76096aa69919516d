namespace KivoChess.Engine;

/// <summary>
/// Changes to files, made by a worker thread: a flush takes longer than a frame has time. What was asked for within one frame is there as a
/// whole or not at all, whenever the game is killed; unless the disk takes some of it only. What it refuses stays here and is tried again, and
/// until then it is read from here.
/// Callable from any thread.
/// </summary>
internal sealed class FileChanges : IDisposable
{
    private const int MillisecondsUntilNextTry = 5000;

    private readonly List<FileChange> _waiting = [];        // also the lock for all of this
    private readonly Timer _nextTry;
    private readonly HashSet<string> _reported = [];        // what the disk has refused since all was well
    private readonly string _planPath;
    private readonly Log? _log;
    private IReadOnlyList<FileChange>? _planned;            // what our plan on the disk says, if there is one; it belongs to whoever works
    private int _ready;             // so many from the front; the others belong to a frame that goes on
    private bool _isHeld;
    private volatile bool _working;

    /// <param name="planPath">Where changes to several files are written down before the first of them is made.</param>
    public FileChanges(string planPath, Log? log)
    {
        (_planPath, _log) = (planPath, log);
        _nextTry = new(_ => Begin());
        AppDomain.CurrentDomain.ProcessExit += OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException += OnProcessEnd;
    }

    /// <summary>A change is on its way to the disk. What the disk refuses counts only while it is tried.</summary>
    public bool IsWorking => _working;

    public void Add(FileChange change)
    {
        lock (_waiting) _waiting.Add(change);
        Begin();
    }

    /// <summary>What comes from now on belongs together, until <see cref="Release"/>.</summary>
    public void Hold()
    {
        lock (_waiting) _isHeld = true;
    }

    public void Release()
    {
        lock (_waiting)
        {
            _isHeld = false;
            if (_ready == _waiting.Count) return;       // what was refused has its own time
        }
        Begin();
    }

    /// <summary>False when the file is as it is on the disk.</summary>
    /// <param name="bytes">What the file will hold; null when it will be gone.</param>
    public bool IsChanging(string path, out Lazy<byte[]>? bytes)
    {
        lock (_waiting)
        {
            var change = _waiting.FindLast(change => change.Path == path);
            bytes = change?.Bytes;
            return change is not null;
        }
    }

    /// <summary>Does what an earlier run had planned and not done, before anything else.</summary>
    public void EndEarlierRun()
    {
        if (!File.Exists(_planPath)) return;
        _planned = [];      // also one that cannot be read has to go before anything newer is written
        _planned = FilePlan.Read(_planPath);
        lock (_waiting) _waiting.AddRange(_planned);
        Finish();
    }

    /// <summary>Returns when everything has been done, or at least tried once more.</summary>
    public void Finish() => Finish(isFrameWhole: true);

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException -= OnProcessEnd;
        Finish();
        lock (_waiting)
        {
            _waiting.Clear();
            _ready = 0;
        }
        _nextTry.Dispose();
    }

    /// <summary>A frame that a crash has cut short counts as one that never was.</summary>
    private void OnProcessEnd(object? sender, EventArgs e) => Finish(isFrameWhole: !_isHeld);

    private void Finish(bool isFrameWhole)
    {
        lock (_waiting)
        {
            while (_working) Monitor.Wait(_waiting);
            if (isFrameWhole) _ready = _waiting.Count;
            if (_ready == 0) return;
            _working = true;
        }
        Work();
    }

    private void Begin()
    {
        lock (_waiting)
        {
            if (!_isHeld) _ready = _waiting.Count;
            if (_working || _ready == 0) return;
            _working = true;
        }
        ThreadPool.QueueUserWorkItem(static changes => changes.Work(), this, preferLocal: false);
    }

    private void Work()
    {
        HashSet<string> refused = [];
        while (Next(refused) is { Count: > 0 } changes)
        {
            try
            {
                if (_ready > 1 || _planned is not null) Plan();
                foreach (var change in changes) Make(change, refused);
                if (refused.Count > 0 || _planned is not null) Plan();
            }
            catch (Exception problem)
            {
                // There is no room for all of it, and half of it would be worse than nothing.
                lock (_waiting)
                {
                    Report(problem, _planPath, _waiting.Take(_ready));
                    End(isAllDone: false);
                }
                return;
            }
        }
    }

    /// <summary>
    /// Writes down all that is still to be done, so that the next start makes up for it however this run ends: on Windows another program may
    /// hold a file until then. A file that is only to be set aside is looked at anew by then. A plan that says anything else has to go: it would undo what is newer.
    /// </summary>
    private void Plan()
    {
        FileChange[] changes;
        lock (_waiting) changes = [.. _waiting.Take(_ready)];
        changes = [.. changes.Where(change => change.Kind != FileChangeKind.SetAside || Array.FindLast(changes, other => other.Path == change.Path) != change)];
        if (changes.Length > 0 && (_planned?.SequenceEqual(changes) == true || FilePlan.Write(_planPath, changes))) _planned = changes;
        else if (_planned is not null)      // the laboratory writes beside the game, and leaves alone what that has planned
        {
            File.Delete(_planPath);
            _planned = null;
        }
    }

    /// <summary>What can be done now. When that is nothing, the work has ended.</summary>
    private List<FileChange> Next(HashSet<string> refused)
    {
        lock (_waiting)
        {
            DropOvertaken();
            var changes = _waiting.Take(_ready).Where(change => !IsHeldUp(change, refused)).ToList();
            // After a file was given another name, its next version is written like any other.
            if (changes.FindIndex(static change => change.Kind == FileChangeKind.SetAside) is >= 0 and var aside) changes = [.. changes.Take(Math.Max(aside, 1))];
            if (changes.Count == 0) End(isAllDone: refused.Count == 0);
            return changes;
        }
    }

    private void End(bool isAllDone)
    {
        _working = false;
        if (isAllDone) _reported.Clear();
        else _nextTry.Change(MillisecondsUntilNextTry, Timeout.Infinite);
        Monitor.PulseAll(_waiting);
    }

    /// <summary>Of several versions of a file only the last one matters.</summary>
    private void DropOvertaken()
    {
        HashSet<string> newer = [];
        for (var i = _ready - 1; i >= 0; i--)
        {
            if (_waiting[i].Kind == FileChangeKind.SetAside || newer.Add(_waiting[i].Path)) continue;
            _waiting.RemoveAt(i);
            _ready--;
        }
    }

    private void Make(FileChange change, HashSet<string> refused)
    {
        if (IsHeldUp(change, refused)) return;
        try
        {
            change.Make();
            lock (_waiting)
            {
                _waiting.Remove(change);
                _ready--;
            }
        }
        catch (Exception problem)
        {
            Report(problem, change.Path, [change]);
            refused.Add(change.Path);
        }
    }

    /// <summary>
    /// A refused change holds up later ones of its file, and all that take a file away: what was in there may be what could not be written.
    /// </summary>
    private static bool IsHeldUp(FileChange change, HashSet<string> refused) =>
        refused.Count > 0 && (change.Kind == FileChangeKind.Delete || refused.Contains(change.Path));

    /// <summary>To the log only the first of them, and to its owner each file once.</summary>
    private void Report(Exception problem, string path, IEnumerable<FileChange> refused)
    {
        if (_reported.Count == 0) _log?.Error(problem, path);
        foreach (var change in refused)
            if (_reported.Add(change.Path)) change.Refused?.Invoke();
    }
}
