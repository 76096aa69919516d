using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>This part handles the player's move, from the selection of a piece to the end of its animation.</summary>
public partial class KivoChessGameGUI
{
    public bool TileHasPlayerPiece(ChessSquare square) => HasGameStarted && Game.Board[square]?.Color == PlayerColor;

    /// <summary>
    /// Selects a piece and shows its destinations. A piece that cannot move is selected as well, except while the king
    /// is in check. Returns false if nothing was selected, also because it is not the player's turn.
    /// </summary>
    public bool SetSelectedPiece(ChessSquare square)
    {
        if (!CanPlayerMove)
            return false;

        ReturnPieceToOriginalPosition();
        var destinations = Game.MovableForPiece(square);
        if (destinations.Length == 0 && Game.KingIsChecked)
        {
            ShowKingTooltip(Game.Board.SquareForKing(PlayerColor)!.Value, inCheck: true);
            return false;
        }
        State.Selected = square;
        State.Destinations = destinations;
        Try(() => _marks.ShowSelection(square, destinations));
        return true;
    }

    /// <summary>Returns whether a tap on this square moves the selected piece.</summary>
    public bool IsDestination(ChessSquare square) =>
        State.Selected is { } selected
        && Array.IndexOf(
            State.Destinations,
            IsTapOnEnPassantPawn(selected, square) ? Game.EnPassantTarget!.Value : square
        ) >= 0;

    /// <summary>
    /// Moves the selected piece if the move is legal. Otherwise ends the selection, and shows a tooltip if the king is
    /// the reason.
    /// </summary>
    public void ValidatePieceMoveAndExecute(ChessSquare target)
    {
        if (!CanPlayerMove || Game.HasGameFinished || State.Selected is not { } selected)
            return;

        var move = IsTapOnEnPassantPawn(selected, target)
            ? new(selected, Game.EnPassantTarget!.Value)
            : new ChessMove(selected, target);
        if (!Game.IsMoveLegal(move))
        {
            if (Game.IsMoveLegalForCheckTooltip(move))
                ShowKingTooltip(target, inCheck: false);
            ReturnPieceToOriginalPosition();
            _input.ResetToIdle();
        }
        else if (IsPromotionalMove(move))
            StartPromotion(move);
        else
        {
            Try(_marks.HideHints);
            var done = MakeMove(move);
            if (!IfCheckmateKing)
                _confirm.PlayerActionRequest(); // the player can already confirm during the animation
            AnimateMove(done, PostMoveActions);
        }
    }

    /// <summary>Ends the selection and removes its hints.</summary>
    public void ReturnPieceToOriginalPosition()
    {
        State.Selected = null;
        ChangeTilesColorToOriginal();
    }

    private void ShowKingTooltip(ChessSquare square, bool inCheck) =>
        Try(() => OnShowKingTooltip?.Invoke(square, inCheck));

    // Checked in addition to the input locks, because other code can end the locks too early.
    internal bool CanPlayerMove => IsPlayerTurn && Game.PlayerTurn == PlayerColor && State.Promotion is null;

    // Accepts a tap on the pawn that would be captured en passant, because many players do not tap the square behind
    // it.
    private bool IsTapOnEnPassantPawn(ChessSquare from, ChessSquare to) =>
        Game.Board[from] is { IsPawn: true }
        && from.Row == ChessRow.Five
        && to.Row == ChessRow.Five
        && Game.EnPassantTarget == to + 8;
}
