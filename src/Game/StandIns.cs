using KivoChess.Chess;

namespace KivoChess.Game;

// As much of the app's other services as the saves need. Whoever brings the real one takes it out of this file.

public class KivoChessAnalytics
{
    public virtual void SendGDifficultyUnlocked(DifficultyType difficulty) { }
}

public sealed class AvatarsProvider
{
    public int BotIndex { get; private set; } = 1;
    public void LoadNewBotAvatar() => BotIndex = 2;
}

public static class ChessConstants
{
    public const int WinRoundsDefault = 5;

    public static IReadOnlyDictionary<ChessPieceType, int> MaterialPrice { get; } = new Dictionary<ChessPieceType, int>
    {
        [ChessPieceType.Pawn] = 1,
        [ChessPieceType.Knight] = 2,
        [ChessPieceType.Bishop] = 3,
        [ChessPieceType.Rook] = 5,
        [ChessPieceType.Queen] = 9,
        [ChessPieceType.King] = 100,
    };
}

public enum LockType { None, Game, UI, All }

public sealed class InputLocker
{
    private readonly HashSet<InputLock> _locks = [];

    public bool IsLocked => _locks.Count > 0;

    public InputLock LockInput(LockType type)
    {
        var taken = new InputLock(this);
        if (type != LockType.None) _locks.Add(taken);
        return taken;
    }

    public sealed class InputLock(InputLocker locker)
    {
        public void Unlock() => locker._locks.Remove(this);
    }
}
