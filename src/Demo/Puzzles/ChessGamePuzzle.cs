using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>A game that knows the next move of a puzzle. Without a puzzle, all legal moves are right.</summary>
public sealed class ChessGamePuzzle : ChessGame
{
    private readonly IReadOnlyList<string> _positions;

    public ChessGamePuzzle(ChessPosition position)
        : base(position) => _positions = [];

    public ChessGamePuzzle(PuzzleLevel level, XMLPuzzlePositionContainer line)
        : base(ChessPosition.FromFEN(line.Positions[0]))
    {
        Level = level;
        _positions = line.Positions;
        SetAndGetNextMove();
    }

    /// <summary>Puzzle to solve, or null in free play.</summary>
    public PuzzleLevel? Level { get; }

    /// <summary>Next move of the puzzle. Null in free play, and after the last move of the puzzle.</summary>
    public ChessMoveWithPromotion? NextMove { get; private set; }

    /// <summary>
    /// Finds the move that leads to the next position of the puzzle. Returns null if the game or the puzzle has ended.
    /// </summary>
    public ChessMoveWithPromotion? SetAndGetNextMove()
    {
        var next = MoveHistory.Count + 1;
        return NextMove = next < _positions.Count && !HasGameFinished ? GetMoveFromFENorEPD(_positions[next]) : null;
    }

    public override ChessMoveType? ExecuteLegalMove(ChessMove move, ChessPieceType promotion)
    {
        var type = base.ExecuteLegalMove(move, promotion);
        SetAndGetNextMove();
        return type;
    }

    public override ChessMoveType ExecuteUncheckedMoveWithFinishedCheck(ChessMove move, ChessPieceType promotion)
    {
        var type = base.ExecuteUncheckedMoveWithFinishedCheck(move, promotion);
        SetAndGetNextMove();
        return type;
    }

    public ChessMove? UndoMoveAndSetNextMove()
    {
        var move = UndoMove();
        if (move is not null)
            SetAndGetNextMove();
        return move;
    }

    /// <summary>Returns whether a move that was just made is the expected one.</summary>
    public bool ValidatePuzzleMove(ChessMove move, ChessPieceType promotion, bool shouldIgnorePromotionCheck) =>
        Level is null || CheckIfPuzzleMoveCorrect(move, promotion, shouldIgnorePromotionCheck);

    public bool CheckIfPuzzleMoveCorrect(ChessMove move, ChessPieceType promotion, bool ignorePromotionType)
    {
        if (NextMove?.Move != move)
            return false;
        if (ignorePromotionType || NextMove?.PromotionType == promotion)
            return true;
        World.CurrentOrNull?.Log.Info("Wrong promotion type for puzzle move");
        return false;
    }

    /// <summary>Returns whether the game has ended with the same result as the puzzle.</summary>
    public bool IsCommonGameFinishedResult(ChessGameFinish? finish) => HasGameFinished && ChessGameFinish == finish;

    /// <summary>
    /// Saves the played moves as a new puzzle. Without moves, only saves the position and returns null.
    /// </summary>
    public PuzzleLevel? SavePuzzleLevelFENFormatAsXML(XMLHelper files, string puzzleLevelName, string startingEPD)
    {
        if (MoveCount > 0)
            return files.SaveEPDHistoriesToXML(
                MoveHistory[0].Piece.Color,
                puzzleLevelName,
                startingEPD,
                WhiteEPDHistory,
                BlackEPDHistory
            );
        files.SaveInitialEPDToXML(startingEPD);
        return null;
    }
}
