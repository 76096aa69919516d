namespace KivoChess.Chess;

/// <summary>A move tried out on a copy of the game's position, and what both sides could do next: all that the raters look at.</summary>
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

    /// <summary>The computer opponent's side, which has just moved.</summary>
    public ChessColor Mover { get; }

    /// <summary>The other side, whose turn it is now.</summary>
    public ChessColor Opponent => Mover.Inverse();

    public ChessPosition Position { get; }
    public ChessBoard Board => Position.Board;
    public ChessMoveHistory Move { get; private set; }
    public ChessGameFinish? Finish { get; private set; }

    /// <summary>The opponent's answers, without castling and en-passant captures; none when the move ended the game.</summary>
    public List<ChessMove> Replies { get; } = [];

    /// <summary>What the mover could do if it were its turn again.</summary>
    public List<ChessMove> NextMoves { get; } = [];

    public void Execute(ChessMove move)
    {
        Move = Position.Execute(move);
        Finish = ChessGame.FindFinish(Position, _game.CountTimesReached(Position) + 1);
        Replies.Clear();
        NextMoves.Clear();
        if (Finish is not null)
            return;

        Position.AddLegalMoves(Replies, withSpecialMoves: false);
        Position.SwapPlayerTurn();
        Position.AddLegalMoves(NextMoves);
        Position.SwapPlayerTurn();
    }

    public void Undo() => Position.Undo(Move);
}
