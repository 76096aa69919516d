namespace KivoChess.Chess;

/// <summary>
/// Tries moves on a copy of the game's position. After each move, provides the new position and the next moves of both
/// sides, so that the move can be rated.
/// </summary>
internal sealed class MoveTrial
{
    private readonly ChessGame _game;

    public MoveTrial(ChessGame game)
    {
        _game = game;
        Position = game.ChessPosition;
        Mover = Position.PlayerTurn;
        Position.AddLegalMoves(Candidates, withSpecialMoves: false);
    }

    public List<ChessMove> Candidates { get; } = [];

    /// <summary>Colour of the computer opponent, which makes the tried move.</summary>
    public ChessColor Mover { get; }

    /// <summary>Colour of the other side, which moves next.</summary>
    public ChessColor Opponent => Mover.Inverse();

    public ChessPosition Position { get; }
    public ChessBoard Board => Position.Board;
    public ChessMoveHistory Move { get; private set; }
    public ChessGameFinish? Finish { get; private set; }

    /// <summary>
    /// Possible replies, without castling and en passant captures. Empty if the tried move ended the game.
    /// </summary>
    public List<ChessMove> Replies { get; } = [];

    /// <summary>Moves that the computer opponent could make if it had another turn immediately.</summary>
    public List<ChessMove> MoverNextMoves { get; } = [];

    public void Execute(ChessMove move)
    {
        Move = Position.Execute(move);
        Finish = ChessGame.FindFinish(Position, _game.CountTimesReached(Position) + 1);
        Replies.Clear();
        MoverNextMoves.Clear();
        if (Finish is not null)
            return;

        Position.AddLegalMoves(Replies, withSpecialMoves: false);
        Position.SwapPlayerTurn();
        Position.AddLegalMoves(MoverNextMoves);
        Position.SwapPlayerTurn();
    }

    public void Undo() => Position.Undo(Move);
}
