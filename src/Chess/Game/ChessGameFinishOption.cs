namespace KivoChess.Chess;

public enum ChessGameFinishOptionType { ThreeFoldsRepetition, FiftyMoveRule }

/// <summary>A draw that the listed players may claim.</summary>
public sealed record ChessGameFinishOption(ChessGameFinishOptionType FinishOptionType, params IReadOnlyCollection<ChessColor> TriggerablePlayer);

/// <summary>A draw that could be claimed after the given move, or at once when there is none.</summary>
public sealed record ChessGameFinishOptionWithMove(ChessGameFinishOption FinishOption, ChessMove? DrawMove = null);
