using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>A game that follows the line of a puzzle: it knows the move that must come next. Without a puzzle every legal move will do.</summary>
public sealed class ChessGamePuzzle : ChessGame
{
    private readonly IReadOnlyList<string> _positions;

    public ChessGamePuzzle(ChessPosition position) : base(position) => _positions = [];

    public ChessGamePuzzle(PuzzleLevel level, XMLPuzzlePositionContainer line) : base(ChessPosition.FromFEN(line.Positions[0]))
    {
        (Level, _positions) = (level, line.Positions);
        SetAndGetNextMove();
    }

    /// <summary>None in free play.</summary>
    public PuzzleLevel? Level { get; }

    /// <summary>None in free play, and when the line has been played.</summary>
    public ChessMoveWithPromotion? NextMove { get; private set; }

    /// <summary>Finds the move that leads to the line's next position. A game that is over expects none, wherever the line would go on.</summary>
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
        if (move is not null) SetAndGetNextMove();
        return move;
    }

    /// <summary>Whether a move, already made, is the one that was expected.</summary>
    public bool ValidatePuzzleMove(ChessMove move, ChessPieceType promotion, bool shouldIgnorePromotionCheck) =>
        Level is null || CheckIfPuzzleMoveCorrect(move, promotion, shouldIgnorePromotionCheck);

    public bool CheckIfPuzzleMoveCorrect(ChessMove move, ChessPieceType promotion, bool ignorePromotionType)
    {
        if (NextMove?.Move != move) return false;
        if (ignorePromotionType || NextMove?.PromotionType == promotion) return true;
        World.CurrentOrNull?.Log.Info("Wrong promotion type for puzzle move");
        return false;
    }

    /// <summary>Whether the game is over, and in the same way as the line ends it.</summary>
    public bool IsCommonGameFinishedResult(ChessGameFinish? finish) => HasGameFinished && ChessGameFinish == finish;

    /// <summary>Keeps what was played as a new puzzle; a mere position only as a position.</summary>
    public PuzzleLevel? SavePuzzleLevelFENFormatAsXML(XMLHelper files, string puzzleLevelName, string startingEPD)
    {
        if (MoveCount > 0) return files.SaveEPDHistoriesToXML(MoveHistory[0].Piece.Color, puzzleLevelName, startingEPD, WhiteEPDHistory, BlackEPDHistory);
        files.SaveInitialEPDToXML(startingEPD);
        return null;
    }
}
