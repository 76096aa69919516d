namespace KivoChess.Chess;

/// <summary>
/// A game with a score for displays and analytics: the material and position that White has gained with its moves,
/// minus Black's gains, in hundredths of a pawn.
/// </summary>
public class ChessGameScoring(
    ChessPosition position,
    ChessGameFinish? finish = null,
    ChessGameFinishOption? finishOption = null
) : ChessGame(position, finish, finishOption)
{
    private readonly Stack<int> _positionScoreHistory = [];

    public ChessGameScoring()
        : this(new ChessPosition()) { }

    /// <summary>Current score. It starts at 0, even if one side starts with more pieces.</summary>
    public int PositionScore { get; private set; }

    /// <summary>The score if White has the turn, otherwise the negated score.</summary>
    public int WhitePerspectiveScore => PlayerTurn.IsWhite ? PositionScore : -PositionScore;

    public override ChessMove? UndoMove()
    {
        if (_positionScoreHistory.TryPop(out var before))
            PositionScore = before;
        return base.UndoMove();
    }

    public override void SwapPlayerTurn()
    {
        PositionScore = -PositionScore;
        base.SwapPlayerTurn();
    }

    protected override ChessMoveType Execute(ChessMove move, ChessPieceType promotion)
    {
        var type = base.Execute(move, promotion);
        var gain = ScoreGain(LastMove!.Value);
        _positionScoreHistory.Push(PositionScore);
        PositionScore += PlayerTurn.IsBlack ? gain : -gain;
        return type;
    }

    private static int ScoreGain(ChessMoveHistory executedMove)
    {
        // A promoted pawn counts as a queen, whatever it was promoted to.
        var (piece, move) = (executedMove.Piece, executedMove.Move);
        var arriving =
            piece.IsPawn && move.End.Row == ChessRow.PromotionRowFor(piece.Color)
                ? new ChessPiece(ChessPieceType.Queen, piece.Color)
                : piece;
        var gain = ValueOf(arriving, move.End) - ValueOf(piece, move.Start);
        if (executedMove.Capture is { } capture)
            gain += ValueOf(capture, executedMove.CaptureSquare);
        if (executedMove.Type == ChessMoveType.Castle)
        {
            var rook = new ChessPiece(ChessPieceType.Rook, piece.Color);
            gain += ValueOf(rook, move.CastlingRookMove.End) - ValueOf(rook, move.CastlingRookMove.Start);
        }
        return gain;
    }

    private static int ValueOf(ChessPiece piece, ChessSquare square) =>
        ChessBoardScoringMechanism.ValueOf(piece, square);
}
