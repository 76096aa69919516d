using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>Undone moves that can be played again one by one. After a different move they are removed.</summary>
internal sealed class UndoneMoves
{
    private readonly Stack<ChessMoveHistory> _moves = [];

    public ChessMoveHistory? Next => _moves.TryPeek(out var move) ? move : null;

    public void Add(ChessMoveHistory move) => _moves.Push(move);

    public void Clear() => _moves.Clear();

    /// <summary>
    /// Updates the undone moves after a move of the player. If he has played the same move that a redo would have made,
    /// the moves after it can still be redone. Otherwise all are removed.
    /// </summary>
    public void OnMovePlayed(ChessMoveHistory move)
    {
        var isSame =
            Next is { } next
            && next.Move == move.Move
            && (move.Type != ChessMoveType.Promotion || next.PromotionType == move.PromotionType);
        if (isSame)
            _moves.Pop();
        else
            _moves.Clear();
    }
}
