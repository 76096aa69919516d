using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>Moves that were taken back, to be played again one by one. A different move makes the rest of them senseless.</summary>
internal sealed class UndoneMoves
{
    private readonly Stack<ChessMoveHistory> _moves = [];

    public ChessMoveHistory? Next => _moves.TryPeek(out var move) ? move : null;

    public void Add(ChessMoveHistory move) => _moves.Push(move);
    public void Clear() => _moves.Clear();

    /// <summary>Something was played, perhaps the same as before.</summary>
    public void OnMovePlayed(ChessMoveHistory move)
    {
        var isSame = Next is { } next && next.Move == move.Move && (move.Type != ChessMoveType.Promotion || next.PromotionType == move.PromotionType);
        if (isSame) _moves.Pop();
        else _moves.Clear();
    }
}
