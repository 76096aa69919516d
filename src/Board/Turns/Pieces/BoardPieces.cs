using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// The visible pieces, which follow the moves of the game. Each half-move starts with <see cref="BeginMove"/> and ends
/// with <see cref="FinishMove"/> after its animation.
/// </summary>
public sealed class BoardPieces(IPieceMaker maker)
{
    private readonly Dictionary<ChessSquare, KivoChessPiece> _bySquare = [];
    private readonly List<ChessGUIMoveHistory> _moveHistory = [];
    private ChessMoveHistory? _unfinishedMove;

    public IReadOnlyDictionary<ChessSquare, KivoChessPiece> BySquare => _bySquare;
    public IReadOnlyList<ChessGUIMoveHistory> MoveHistory => _moveHistory;

    /// <summary>Whether the animation of a half-move is still running.</summary>
    public bool AreMoving => _unfinishedMove is not null;

    public void Place(ChessBoard board)
    {
        foreach (var square in board.OccupiedSquares)
            _bySquare[square] = Make(board[square]!.Value, square);
    }

    /// <summary>
    /// Called when the game has made a move. The pieces stay registered on their old squares until <see
    /// cref="FinishMove"/>.
    /// </summary>
    public ChessGUIMoveHistory BeginMove(in ChessMoveHistory done)
    {
        var move = done.Move;
        var promotes = done.Type == ChessMoveType.Promotion;
        var views = new ChessGUIMoveHistory(
            promotes ? _bySquare[move.Start] : null,
            promotes ? Make(new(done.PromotionType, done.Piece.Color), move.End) : null,
            done.Capture is null ? null : _bySquare[done.CaptureSquare],
            done.Type
        );
        views.PromotionPiece?.SetActive(false);
        if (_bySquare[move.Start].IsDragged)
            views.Capture?.SetActive(false); // hidden at once, because the player has already dropped a piece on it
        _moveHistory.Add(views);
        _unfinishedMove = done;
        return views;
    }

    /// <summary>
    /// Registers the moved pieces on their new squares and hides a captured piece. Returns the finished move, or null
    /// if there was none.
    /// </summary>
    public ChessMoveHistory? FinishMove()
    {
        if (_unfinishedMove is not { } done)
            return null;
        _unfinishedMove = null;

        var views = _moveHistory[^1];
        if (views.Capture is { } captured)
        {
            captured.SetActive(false);
            _bySquare.Remove(done.CaptureSquare);
        }
        Move(done.Move.Start, done.Move.End, done.Piece.Type);
        if (views.PromotionPiece is { } promoted)
        {
            views.PromotionPawn!.SetActive(false);
            promoted.SetActive(true);
            _bySquare[done.Move.End] = promoted;
        }
        if (done.Type == ChessMoveType.Castle)
            Move(done.Move.CastlingRookMove.Start, done.Move.CastlingRookMove.End, ChessPieceType.Rook);
        return done;
    }

    /// <summary>Restores the pieces after the last move of the game was undone.</summary>
    public void TakeBack(in ChessMoveHistory undone)
    {
        var views = _moveHistory[^1];
        _moveHistory.RemoveAt(_moveHistory.Count - 1);

        if (views.PromotionPiece is { } promoted)
        {
            promoted.Node.Destroy();
            views.PromotionPawn!.SetActive(true);
            _bySquare[undone.Move.End] = views.PromotionPawn;
        }
        Move(undone.Move.End, undone.Move.Start, undone.Piece.Type, glides: true);
        if (undone.Type == ChessMoveType.Castle)
            Move(
                undone.Move.CastlingRookMove.End,
                undone.Move.CastlingRookMove.Start,
                ChessPieceType.Rook,
                glides: true
            );
        if (views.Capture is { } captured)
        {
            captured.SetActive(true);
            _bySquare[undone.CaptureSquare] = captured;
        }
    }

    /// <summary>
    /// Puts every piece back on its square, because an animation has ended too late. Does nothing during a move.
    /// </summary>
    public void ResetPositions(ChessBoard board)
    {
        if (AreMoving)
            return;
        foreach (var (square, piece) in _bySquare)
        {
            if (board[square] is not { } kind)
                continue;
            piece.SetActive(true);
            piece.SetPosition(BoardPlaces.ForPiece(square, kind.Type));
        }
    }

    private KivoChessPiece Make(ChessPiece piece, ChessSquare square) =>
        maker.Make(piece, BoardPlaces.ForPiece(square, piece.Type));

    private void Move(ChessSquare from, ChessSquare to, ChessPieceType type, bool glides = false)
    {
        _bySquare.Remove(from, out var piece);
        _bySquare[to] = piece!;
        var place = BoardPlaces.ForPiece(to, type);
        if (glides)
            piece!.GlideTo(place);
        else
            piece!.SetPosition(place);
    }
}
