using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>Parts of the game that a lock protects from touches.</summary>
[Flags]
public enum LockType
{
    None = 0,
    Game = 1,
    UI = 2,
    All = Game | UI,
}

/// <summary>Marks a group that stays unlocked, such as a popup that the player has to answer.</summary>
public sealed class IgnoreInputLocker : Component;

/// <summary>
/// Blocks touches while something must not be interrupted. Several locks can be held at the same time. Releasing a lock
/// that <see cref="UnlockInput"/> has already removed has no effect.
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
    private Action? _blockGame;
    private Action? _unblockGame;

    public bool IsLocked => _lockType != LockType.None;
    public bool IsGamePlayInputLocked => (_lockType & LockType.Game) != 0;
    private bool AreWindowsLocked => (_lockType & LockType.UI) != 0;

    /// <summary>Number of locks since the start.</summary>
    public int LockId { get; private set; }

    /// <summary>Sets the callbacks that block and unblock the board of a new game scene.</summary>
    public void InitGame(Action block, Action unblock)
    {
        _blockGame = block;
        _unblockGame = unblock;
        if (IsGamePlayInputLocked)
            block();
    }

    /// <summary>Removes the callbacks of the board, so that it can be released from memory.</summary>
    public void RemoveGameCallbacks() => _blockGame = _unblockGame = null;

    public InputLock LockInput(LockType lockType)
    {
        LockId++;
        var taken = new InputLock(this, lockType);
        _inputLocks.Add(taken);
        Apply();
        return taken;
    }

    /// <summary>Releases a lock. Returns false if it was already released.</summary>
    public bool RemoveInputLock(InputLock inputLock)
    {
        var found = _inputLocks.Remove(inputLock);
        Apply();
        return found;
    }

    /// <summary>
    /// Releases all locks, including those of other callers, because a closed window can no longer release its own.
    /// </summary>
    public void UnlockInput()
    {
        _inputLocks.Clear();
        Apply();
    }

    /// <summary>Blocks touches on the windows of a new manager if all other windows are blocked.</summary>
    public void ApplyTo(WindowsManager manager)
    {
        if (AreWindowsLocked)
            SetLocked(manager, true);
    }

    private void Apply()
    {
        var before = _lockType;
        _lockType = LockType.None;
        foreach (var held in _inputLocks)
            _lockType |= held.Type;
        var changed = before ^ _lockType;
        if ((changed & LockType.Game) != 0)
        {
            if (IsGamePlayInputLocked)
                _blockGame?.Invoke();
            else
                _unblockGame?.Invoke();
        }
        if ((changed & LockType.UI) == 0)
            return;
        foreach (var manager in World.Current.Root.AllBelow<WindowsManager>())
            SetLocked(manager, AreWindowsLocked);
    }

    private static void SetLocked(WindowsManager manager, bool isLocked)
    {
        foreach (var group in manager.Node.AllBelow<Group>())
            if (group.Node.Get<IgnoreInputLocker>() is null)
                group.IsLocked = isLocked;
    }
}
