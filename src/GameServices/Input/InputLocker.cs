using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>What a lock keeps the player's touches away from.</summary>
[Flags]
public enum LockType { None = 0, Game = 1, UI = 2, All = Game | UI }

/// <summary>Marks a group that the window lock must leave alone, such as that of a popup that has to be answered meanwhile.</summary>
public sealed class IgnoreInputLocker : Component;

/// <summary>
/// Keeps touches away while something runs that must not be disturbed. What is locked follows from all locks that are still
/// held. Giving back a lock that was swept away by <see cref="UnlockInput"/> does no harm.
/// </summary>
public sealed class InputLocker
{
    public sealed class InputLock(InputLocker locker, LockType type) : IDisposable
    {
        internal LockType Type => type;
        public void Unlock() => locker.RemoveInputLock(this);
        void IDisposable.Dispose() => Unlock();
    }

    private readonly List<InputLock> _inputLocks = [];
    private LockType _lockType;
    private Action? _blockGame, _unblockGame;

    public bool IsLocked => _lockType != LockType.None;
    public bool IsGamePlayInputLocked => (_lockType & LockType.Game) != 0;
    private bool AreWindowsLocked => (_lockType & LockType.UI) != 0;

    /// <summary>How many locks were taken since the start.</summary>
    public int LockId { get; private set; }

    /// <summary>The board of the latest game scene.</summary>
    public void InitGame(Action block, Action unblock)
    {
        (_blockGame, _unblockGame) = (block, unblock);
        if (IsGamePlayInputLocked) block();
    }

    /// <summary>That board is gone, and must not stay in memory for this.</summary>
    public void RemoveGame() => _blockGame = _unblockGame = null;

    public InputLock LockInput(LockType lockType)
    {
        LockId++;
        var taken = new InputLock(this, lockType);
        _inputLocks.Add(taken);
        Apply();
        return taken;
    }

    /// <summary>Whether the lock was still held.</summary>
    public bool RemoveInputLock(InputLock inputLock)
    {
        var found = _inputLocks.Remove(inputLock);
        Apply();
        return found;
    }

    public void UnlockInput()
    {
        _inputLocks.Clear();
        Apply();
    }

    /// <summary>Windows that come while others are locked are locked too.</summary>
    public void ApplyTo(WindowsManager manager)
    {
        if (AreWindowsLocked) SetTouchable(manager, false);
    }

    private void Apply()
    {
        var before = _lockType;
        _lockType = LockType.None;
        foreach (var held in _inputLocks) _lockType |= held.Type;
        var changed = before ^ _lockType;
        if ((changed & LockType.Game) != 0)
        {
            if (IsGamePlayInputLocked) _blockGame?.Invoke();
            else _unblockGame?.Invoke();
        }
        if ((changed & LockType.UI) == 0) return;
        foreach (var manager in World.Current.Root.AllBelow<WindowsManager>()) SetTouchable(manager, !AreWindowsLocked);
    }

    private static void SetTouchable(WindowsManager manager, bool touchable)
    {
        foreach (var group in manager.Node.AllBelow<Group>())
            if (group.Node.Get<IgnoreInputLocker>() is null) group.TakesTouches = touchable;
    }
}
