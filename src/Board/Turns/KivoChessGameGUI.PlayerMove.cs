using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>The player's move, from the first tap until the piece has arrived.</summary>
public partial class KivoChessGameGUI
{
    public bool TileHasPlayerPiece(ChessSquare square) => HasGameStarted && Game.Board[square]?.Color == PlayerColor;

    /// <summary>Picks a piece and shows where it may go. That may be nowhere, unless the king needs help.</summary>
    public bool SetSelectedPiece(ChessSquare square)
    {
        if (!CanPlayerMove) return false;

        ReturnPieceToOriginalPosition();
        var destinations = Game.MovableForPiece(square);
        if (destinations.Length == 0 && Game.KingIsChecked)
        {
            ShowKingTooltip(Game.Board.SquareForKing(PlayerColor)!.Value, inCheck: true);
            return false;
        }
        State.Selected = square;
        Try(() => _marks.ShowSelection(square, destinations));
        return true;
    }

    /// <summary>Moves the selected piece, or explains why it cannot go there.</summary>
    public void ValidatePieceMoveAndExecute(ChessSquare target)
    {
        if (!CanPlayerMove || Game.HasGameFinished || State.Selected is not { } selected) return;

        var move = IsTapOnEnPassantPawn(selected, target) ? new(selected, Game.EnPassantTarget!.Value) : new ChessMove(selected, target);
        if (!Game.IsMoveLegal(move))
        {
            if (Game.IsMoveLegalForCheckTooltip(move)) ShowKingTooltip(target, inCheck: false);
            ReturnPieceToOriginalPosition();
            _input.ResetToIdle();
        }
        else if (IsPromotionalMove(move)) StartPromotion(move);
        else
        {
            Try(_marks.HideHints);
            var done = MakeMove(move);
            if (!IfCheckmateKing) _confirm.PlayerActionRequest();       // who is sure needn't wait until the piece has arrived
            AnimateMove(done, PostMoveActions);
        }
    }

    /// <summary>Nothing is selected any more, and the board looks like it.</summary>
    public void ReturnPieceToOriginalPosition()
    {
        State.Selected = null;
        ChangeTilesColorToOriginal();
    }

    private void ShowKingTooltip(ChessSquare square, bool inCheck) => Try(() => OnShowKingTooltip?.Invoke(square, inCheck));

    // The locks keep touches away meanwhile, but others may end them too early.
    private bool CanPlayerMove => IsPlayerTurn && Game.PlayerTurn == PlayerColor && State.Promotion is null;

    // Many players tap the pawn that they want to take in passing, not the square behind it.
    private bool IsTapOnEnPassantPawn(ChessSquare from, ChessSquare to) =>
        Game.Board[from] is { IsPawn: true } && from.Row == ChessRow.Five && to.Row == ChessRow.Five && Game.EnPassantTarget == to + 8;
}
