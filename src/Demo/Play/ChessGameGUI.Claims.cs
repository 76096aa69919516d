using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>Draws that the player may claim: by repetition, if need be with the next move, and by fifty moves.</summary>
public sealed partial class ChessGameGUI
{
    private const string ClaimText = "Threefold Repetition / Fifty Moves Rule";
    private const string WaitText = "Wait for your turn";
    private const string NextMoveText = "Fifty Move Rule Next Move";

    private string _claimText = ClaimText;
    private bool _immediateFiftyMovesRuleDrawOnMove;

    private void SetGameFinishByOption()
    {
        if (_isAIMoving || !IsPlayersTurn)
        {
            _claimText = WaitText;
            return;
        }
        _claimText = ClaimText;
        CancelPromotion();
        if (_game!.HasGameFinished) return;
        if (_game.ChessGameFinishOption is not null)
        {
            CheckAndFinishGameWithOption();
            return;
        }
        switch (_game.SearchForPossibleChessFinishByOption(_game.PlayerTurn))
        {
            case { DrawMove: null, FinishOption.FinishOptionType: ChessGameFinishOptionType.FiftyMoveRule }:
                (_claimText, _immediateFiftyMovesRuleDrawOnMove) = (NextMoveText, true);
                break;
            case { DrawMove: { } move, FinishOption.FinishOptionType: ChessGameFinishOptionType.ThreeFoldsRepetition }:
                // Never a promotion, as no pawn's move repeats anything.
                if (Execute(move, ChessPieceType.Queen) && !_game.HasGameFinished) CheckAndFinishGameWithOption();
                break;
        }
    }

    /// <summary>The draw that was asked for takes the place of the computer's turn, if the last move has left it possible.</summary>
    private bool TryDrawByFiftyMoves()
    {
        if (!_immediateFiftyMovesRuleDrawOnMove) return false;
        (_immediateFiftyMovesRuleDrawOnMove, _claimText) = (false, ClaimText);
        if (_game!.CheckIfGameFinishedByOption() is null) return false;
        CheckAndFinishGameWithOption();
        return _game.HasGameFinished;
    }

    private void CheckAndFinishGameWithOption()
    {
        if (_game!.ChessGameFinishOption is not { } option) return;
        _immediateFiftyMovesRuleDrawOnMove = false;
        if (option.TriggerablePlayer.Contains(_playerColor))
        {
            _game.SetGameFinished(new(option.FinishOptionType == ChessGameFinishOptionType.FiftyMoveRule
                ? ChessGameFinishType.FiftyMoveRule
                : ChessGameFinishType.ThreeFoldsRepetition));
        }
        ShowPosition();
    }
}
