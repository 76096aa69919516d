namespace KivoChess.Chess;

/// <summary>
/// A game that keeps score, for displays and statistics: what White's moves have gained in material and placement
/// less what Black's have, in hundredths of a pawn.
/// </summary>
public class ChessGameScoring(ChessPosition position, ChessGameFinish? finish = null, ChessGameFinishOption? finishOption = null)
    : ChessGame(position, finish, finishOption)
{
    private readonly Stack<int> _posScoreHistory = [];

    public ChessGameScoring() : this(new ChessPosition()) { }

    /// <summary>0 where the game started, whatever stood on the board.</summary>
    public int PosScore { get; private set; }

    /// <summary>The score as it stands when White is to move, and turned round when Black is.</summary>
    public int WhitePerspectiveScore => PlayerTurn.IsWhite ? PosScore : -PosScore;

    public override ChessMove? UndoMove()
    {
        if (_posScoreHistory.TryPop(out var before))
            PosScore = before;
        return base.UndoMove();
    }

    public override void SwapPlayerTurn()
    {
        PosScore = -PosScore;
        base.SwapPlayerTurn();
    }

    protected override ChessMoveType Execute(ChessMove move, ChessPieceType promotion)
    {
        var type = base.Execute(move, promotion);
        var gain = Gain(LastMoveHistory!.Value);
        _posScoreHistory.Push(PosScore);
        PosScore += PlayerTurn.IsBlack ? gain : -gain;
        return type;
    }

    private static int Gain(ChessMoveHistory done)
    {
        // A promoted pawn counts as a queen, whatever it became.
        var (piece, move) = (done.Piece, done.Move);
        var arriving = piece.IsPawn && move.End.Row == ChessRow.EndFor(piece.Color) ? new ChessPiece(ChessPieceType.Queen, piece.Color) : piece;
        var gain = ValueOf(arriving, move.End) - ValueOf(piece, move.Start);
        if (done.Capture is { } capture)
            gain += ValueOf(capture, done.CaptureSquare);
        if (done.Type == ChessMoveType.Castle)
        {
            var rook = new ChessPiece(ChessPieceType.Rook, piece.Color);
            gain += ValueOf(rook, move.CastleSquares.End) - ValueOf(rook, move.CastleSquares.Start);
        }
        return gain;
    }

    private static int ValueOf(ChessPiece piece, ChessSquare square) => ChessBoardScoringMechanism.ValueOf(piece, square);
}
