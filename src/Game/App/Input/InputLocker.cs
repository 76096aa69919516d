using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What a lock keeps the player's touches away from.</summary>
[Flags]
public enum LockType { None = 0, Game = 1, UI = 2, All = Game | UI }

/// <summary>Marks a group that the window lock must leave alone, such as that of a popup that has to be answered meanwhile.</summary>
public sealed class IgnoreInputLocker : Component;

/// <summary>
/// Keeps touches away while something runs that must not be disturbed. The first lock taken decides what is blocked, the last
/// one given back frees it. Giving back a lock that was swept away by <see cref="UnlockInput"/> does no harm.
/// </summary>
public sealed class InputLocker
{
    public sealed class InputLock(InputLocker locker) : IDisposable
    {
        public void Unlock() => locker.RemoveInputLock(this);
        void IDisposable.Dispose() => Unlock();
    }

    private readonly List<InputLock> _inputLocks = [];
    private LockType _lockType;
    private GameInputManager? _gameInputManager;

    public bool IsLocked => _lockType != LockType.None;
    public bool IsGamePlayInputLocked => (_lockType & LockType.Game) != 0;

    /// <summary>How many locks were taken since the start.</summary>
    public int LockId { get; private set; }

    /// <summary>The board of the latest game scene.</summary>
    public void InitGame(GameInputManager gameInputManager)
    {
        _gameInputManager = gameInputManager;
        if (IsGamePlayInputLocked) gameInputManager.Block();
    }

    public InputLock LockInput(LockType lockType)
    {
        LockId++;
        var taken = new InputLock(this);
        _inputLocks.Add(taken);
        if (_inputLocks.Count == 1) SetLocked(lockType);
        return taken;
    }

    /// <summary>Whether the lock was still held.</summary>
    public bool RemoveInputLock(InputLock inputLock)
    {
        var found = _inputLocks.Remove(inputLock);
        if (_inputLocks.Count == 0) SetLocked(LockType.None);
        return found;
    }

    public void UnlockInput()
    {
        _inputLocks.Clear();
        SetLocked(LockType.None);
    }

    private void SetLocked(LockType lockType)
    {
        _lockType = lockType;
        if (lockType == LockType.None) _gameInputManager?.Unblock();
        else if (IsGamePlayInputLocked) _gameInputManager?.Block();
        if (lockType != LockType.Game) SetWindowsTouchable(lockType == LockType.None);
    }

    private static void SetWindowsTouchable(bool touchable)
    {
        var bound = ProjectContext.TryGetInstance<WindowsManager>(out var one) && one.IsAlive() ? one : null;
        foreach (var manager in bound is null ? World.Current.All<WindowsManager>() : [bound])
            foreach (var group in manager.Node.AllBelow<Group>())
                if (group.Node.Get<IgnoreInputLocker>() is null) group.TakesTouches = touchable;
    }
}
