namespace KivoChess.Engine;

/// <summary>
/// Changes to files, made by a worker thread in the order in which they were asked for: a flush takes longer than a frame has time.
/// What the disk refuses stays here and is tried again, and until then it is read from here. Callable from any thread.
/// </summary>
internal sealed class FileChanges : IDisposable
{
    private const int MillisecondsUntilNextTry = 5000;

    private enum Kind { Write, Delete, SetAside }

    /// <param name="Bytes">Only when there is something to write.</param>
    private sealed record Change(Kind Kind, string Path, Lazy<byte[]>? Bytes = null);

    private readonly List<Change> _waiting = [];        // also the lock for all of this
    private readonly Timer _nextTry;
    private readonly Log? _log;
    private Change? _now;
    private bool _working;
    private bool _reported;

    public FileChanges(Log? log)
    {
        _log = log;
        _nextTry = new(_ => Begin());
        AppDomain.CurrentDomain.ProcessExit += OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException += OnProcessEnd;
    }

    public void Write(string path, Lazy<byte[]> bytes) => Add(new(Kind.Write, path, bytes));
    public void Delete(string path) => Add(new(Kind.Delete, path));

    /// <summary>Later changes of this file wait until it has another name.</summary>
    public void SetAsideSoon(string path) => Add(new(Kind.SetAside, path));

    /// <returns>Where the file is now.</returns>
    public static string SetAside(string path)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged{number}").First(free => !Path.Exists(free));
        if (Directory.Exists(path)) Directory.Move(path, aside);
        else File.Move(path, aside);
        return aside;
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

    /// <summary>Returns when everything has been done, or at least tried once more.</summary>
    public void Finish()
    {
        lock (_waiting)
        {
            while (_working) Monitor.Wait(_waiting);
            if (_waiting.Count == 0) return;
            _working = true;
        }
        Work();
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= OnProcessEnd;
        AppDomain.CurrentDomain.UnhandledException -= OnProcessEnd;
        Finish();
        lock (_waiting) _waiting.Clear();
        _nextTry.Dispose();
    }

    private void OnProcessEnd(object? sender, EventArgs e) => Finish();

    private void Add(Change change)
    {
        lock (_waiting)
        {
            // Of several versions in a row only the last one matters.
            if (_waiting is [.., { Kind: not Kind.SetAside } last] && last.Path == change.Path && !ReferenceEquals(last, _now)) _waiting.RemoveAt(_waiting.Count - 1);
            _waiting.Add(change);
        }
        Begin();
    }

    private void Begin()
    {
        lock (_waiting)
        {
            if (_working || _waiting.Count == 0) return;
            _working = true;
        }
        ThreadPool.QueueUserWorkItem(static changes => changes.Work(), this, preferLocal: false);
    }

    private void Work()
    {
        HashSet<string> refused = [];
        for (var next = 0; Next(ref next, refused) is { } change;)
        {
            try
            {
                Make(change);
                lock (_waiting) _waiting.RemoveAt(next);
            }
            catch (Exception problem)
            {
                if (!_reported) _log?.Error(problem, change.Path);
                _reported = true;
                refused.Add(change.Path);
            }
        }
    }

    /// <summary>
    /// A refused change holds up later ones of its file, and all that take a file away: what was in there may be what could not be written.
    /// Null when nothing is left to do, which also ends the work.
    /// </summary>
    private Change? Next(ref int next, HashSet<string> refused)
    {
        lock (_waiting)
        {
            next = _waiting.FindIndex(next, change => refused.Count == 0 || change.Kind != Kind.Delete && !refused.Contains(change.Path));
            _now = next < 0 ? null : _waiting[next];
            if (_now is null)
            {
                _working = false;
                if (refused.Count > 0) _nextTry.Change(MillisecondsUntilNextTry, Timeout.Infinite);
                else _reported = false;
                Monitor.PulseAll(_waiting);
            }
            return _now;
        }
    }

    private static void Make(Change change)
    {
        switch (change.Kind)
        {
            case Kind.Write:
                using (var file = new FileReplacement(change.Path))
                {
                    file.Write(change.Bytes!.Value);
                    file.Commit();
                }
                break;
            case Kind.SetAside when Path.Exists(change.Path):
                SetAside(change.Path);
                break;
            case Kind.Delete when File.Exists(change.Path):
                File.Delete(change.Path);
                break;
        }
    }
}
