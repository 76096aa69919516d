using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>
/// This part handles draws that the player can claim: by threefold repetition, if necessary with the next move, and by
/// the fifty-move rule.
/// </summary>
public sealed partial class ChessGameGUI
{
    private const string ClaimText = "Threefold Repetition / Fifty Moves Rule";
    private const string WaitText = "Wait for your turn";
    private const string DrawOnNextMoveText = "Fifty Move Rule Next Move";

    private string _claimText = ClaimText;
    private bool _immediateFiftyMovesRuleDrawOnMove;

    private void ClaimDraw()
    {
        if (_isAIMoving || !IsPlayersTurn)
        {
            _claimText = WaitText;
            return;
        }
        _claimText = ClaimText;
        CancelPromotion();
        if (_game!.HasGameFinished)
            return;
        if (_game.ChessGameFinishOption is not null)
        {
            CheckAndFinishGameWithOption();
            return;
        }
        switch (_game.SearchForPossibleChessFinishByOption(_game.PlayerTurn))
        {
            case { DrawMove: null, FinishOption.FinishOptionType: ChessGameFinishOptionType.FiftyMoveRule }:
                _claimText = DrawOnNextMoveText;
                _immediateFiftyMovesRuleDrawOnMove = true;
                break;
            case { DrawMove: { } move, FinishOption.FinishOptionType: ChessGameFinishOptionType.ThreeFoldsRepetition }:
                // This is never a promotion, because a pawn's move cannot repeat a position.
                if (Execute(move, ChessPieceType.Queen) && !_game.HasGameFinished)
                    CheckAndFinishGameWithOption();
                break;
        }
    }

    /// <summary>
    /// Ends the game with the draw that the player has claimed, instead of the computer's turn. Returns false if the
    /// last move has made the draw impossible.
    /// </summary>
    private bool TryDrawByFiftyMoves()
    {
        if (!_immediateFiftyMovesRuleDrawOnMove)
            return false;
        _immediateFiftyMovesRuleDrawOnMove = false;
        _claimText = ClaimText;
        if (_game!.CheckIfGameFinishedByOption() is null)
            return false;
        CheckAndFinishGameWithOption();
        return _game.HasGameFinished;
    }

    private void CheckAndFinishGameWithOption()
    {
        if (_game!.ChessGameFinishOption is not { } option)
            return;
        _immediateFiftyMovesRuleDrawOnMove = false;
        if (option.TriggerablePlayer.Contains(_playerColor))
        {
            _game.SetGameFinished(
                new(
                    option.FinishOptionType == ChessGameFinishOptionType.FiftyMoveRule
                        ? ChessGameFinishType.FiftyMoveRule
                        : ChessGameFinishType.ThreeFoldsRepetition
                )
            );
        }
        ShowPosition();
    }
}
