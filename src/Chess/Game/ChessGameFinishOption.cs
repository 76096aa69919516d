namespace KivoChess.Chess;

public enum ChessGameFinishOptionType
{
    ThreeFoldsRepetition,
    FiftyMoveRule,
}

/// <summary>A draw that the given players can claim.</summary>
public sealed record ChessGameFinishOption(
    ChessGameFinishOptionType FinishOptionType,
    params IReadOnlyCollection<ChessColor> TriggerablePlayer
);

/// <summary>A draw that can be claimed after the given move, or immediately if the move is null.</summary>
public sealed record ChessGameFinishOptionWithMove(ChessGameFinishOption FinishOption, ChessMove? DrawMove = null);
