/*
 * Tries each destination of the selected piece on a second game and turns the results into a list
 * of hints. GetSquares controls the order: AddDestination plays a move, collects attackers and
 * next targets, and takes the move back; TurnIntoEnPassant may then rewrite that entry.
 * AddNextCaptures runs only after all destinations, because it must know every capture that is
 * possible now. The methods share _squares, _trialGame and _piece, so one instance can serve only
 * one call at a time.
 */
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// Computes the hints for a selected piece: its destinations, the pieces that it can capture now or with its next move,
/// and the pieces that threaten it.
/// </summary>
/// <param name="game">The current game, which is not changed. It has to be the player's turn.</param>
public sealed class HintSquaresProvider(ChessGame game, PlayerUnderAttackSquaresProvider attacks)
{
    /// <summary>
    /// GetSquares returns this same list, so the next call on this instance overwrites an earlier
    /// result.
    /// </summary>
    private readonly List<HintSquare> _squares = [];
    private ChessGame _trialGame = null!;
    private ChessSquare _piece;

    /// <summary>
    /// Returns the hints in drawing order: the selected piece, its destinations with their attackers, captures with the
    /// next move, and current attackers.
    /// </summary>
    public IReadOnlyList<HintSquare> GetSquares(ChessSquare[] availableSquares, ChessSquare piece)
    {
        _piece = piece;
        _squares.Clear();
        _squares.Add(new(piece, HintType.SelectedSquare));
        if (availableSquares.Length > 0)
        {
            _trialGame = new(game.ChessPosition, game.ChessGameFinish, game.ChessGameFinishOption);
            var threats = game.OpponentMovesOnTiles(availableSquares, piece);
            foreach (var square in availableSquares)
            {
                AddDestination(
                    square,
                    [.. threats.Where(threat => threat.End == square).Select(threat => threat.Start)]
                );
                // Has to follow AddDestination, because TurnIntoEnPassant looks up the entry that
                // was just added.
                if (square == game.EnPassantTarget && game.Board[piece] is { IsPawn: true })
                    TurnIntoEnPassant(square);
            }
            AddNextCaptures();
        }
        foreach (var attack in attacks.CachedOpponentAttacks)
            if (attack.End == piece)
                AddOnce(attack.Start, HintType.CurrentThreatening);
        return _squares;
    }

    private void AddDestination(ChessSquare square, ChessSquare[] attackers)
    {
        // Until UndoMove, the trial game shows the board after this move, with the opponent to
        // move.
        var type = _trialGame.ExecuteUncheckedMoveForHint(new(_piece, square), ChessPieceType.Pawn);
        // A king counts as an attacker only if it may really capture here after the move, which it
        // may not do if the piece would be protected there. Other attackers are kept as they were
        // given.
        attackers =
        [
            .. attackers.Where(from =>
                _trialGame.Board[from] is { IsKing: false } || _trialGame.MovableForPiece(from).Contains(square)
            ),
        ];
        // Gives the turn back to the player, so that the moved piece can be asked for a second
        // move. The turn is swapped again before UndoMove, which then finds the game as the move
        // left it.
        _trialGame.SwapPlayerTurn();
        // A capture gets no next targets, as its hint type does not depend on them. Empty target
        // squares are dropped, so each remaining target has a piece.
        ChessSpace[] targets = game.Board[square] is not null
            ? []
            :
            [
                .. _trialGame
                    .MovableForPieceNextMove(square)
                    .Select(target => new ChessSpace(target, _trialGame.Board[target]))
                    .Where(target => target.Piece is { } other && other.Color != game.PlayerTurn),
            ];
        _trialGame.SwapPlayerTurn();
        _trialGame.UndoMove();

        _squares.Add(
            new(square, HintTypeOf(square, type, attackers.Length > 0, targets.Length > 0), attackers, targets)
        );
        // One piece can attack several destinations but is marked only once.
        foreach (var attacker in attackers)
            if (!attacks.TileHasCurrentThreatening(attacker))
                AddOnce(attacker, HintType.EnemyCaptureNextMoveWithPiece);
    }

    /// <summary>
    /// Castling is recognised only if the destination is neither attacked nor offers a next
    /// capture. From e1 (4), g1 (6) is greater and gives CastlingKing, while c1 (2) gives
    /// CastlingQueen. The bool named attacks hides the provider of the same name here.
    /// </summary>
    private HintType HintTypeOf(ChessSquare square, ChessMoveType move, bool isAttacked, bool attacks) =>
        (game.Board[square] is not null, attacks, isAttacked) switch
        {
            (true, _, true) => HintType.PlayerCaptureNowUnderThreat,
            (true, _, false) => HintType.PlayerCaptureNow,
            (false, true, true) => HintType.PlayerMoveToCaptureNextMoveUnderThreat,
            (false, true, false) => HintType.PlayerMoveToCaptureNextMove,
            (false, false, true) => HintType.EnemyCapture,
            _ when move != ChessMoveType.Castle => HintType.SafeNowAndNextMove,
            _ => square > _piece ? HintType.CastlingKing : HintType.CastlingQueen,
        };

    /// <summary>
    /// Changes the hint for a destination into an en passant capture, and marks the pawn that would be captured, one
    /// row below.
    /// </summary>
    private void TurnIntoEnPassant(ChessSquare square)
    {
        // A row has eight squares, so a target on e6 gives the pawn on e5.
        var pawn = square - 8;
        var i = _squares.FindIndex(entry => entry.ChessSquare == square);
        var destination = _squares[i];
        // The pawn joins the next targets so that it gets an icon and an arrow like them. Its own
        // PlayerCaptureNow entry keeps AddNextCaptures from marking it as a later capture as well.
        _squares[i] = destination with
        {
            HintType = destination.Attackers.Length > 0 ? HintType.EnPassantUnderThreat : HintType.EnPassant,
            CaptureNextMoveTargets = [.. destination.CaptureNextMoveTargets, new(pawn, game.Board[pawn])],
        };
        _squares.Add(new(pawn, HintType.PlayerCaptureNow));
    }

    private void AddNextCaptures()
    {
        // The count is taken before the loop because AddOnce appends to the list. A foreach over
        // _squares would throw at the first addition.
        for (int i = 0, destinations = _squares.Count; i < destinations; i++)
            foreach (var target in _squares[i].CaptureNextMoveTargets)
                if (
                    !Has(target.Square, HintType.PlayerCaptureNow)
                    && !Has(target.Square, HintType.PlayerCaptureNowUnderThreat)
                )
                    AddOnce(target.Square, HintType.PlayerCaptureNextMove);
    }

    private void AddOnce(ChessSquare square, HintType type)
    {
        if (!Has(square, type))
            _squares.Add(new(square, type));
    }

    private bool Has(ChessSquare square, HintType type) =>
        _squares.Exists(entry => entry.ChessSquare == square && entry.HintType == type);
}
