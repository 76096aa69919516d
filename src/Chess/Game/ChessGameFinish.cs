namespace KivoChess.Chess;

public enum ChessGameFinishType
{
    Timeout,
    Surrender,
    Checkmate,
    Stalemate,
    ThreeFoldsRepetition,
    InsufficientMaterial,
    FiftyMoveRule,
    FiveFoldsRepetition,
    SeventyFiveMoveRule,
    MutualAgreement,
}

/// <summary>
/// Result of a finished game. Timeout, surrender and checkmate need a winner. All other types are draws.
/// </summary>
public sealed record ChessGameFinish
{
    public ChessGameFinish(ChessGameFinishType finishType, ChessColor? winColor = null)
    {
        if (finishType <= ChessGameFinishType.Checkmate != winColor.HasValue)
            throw new ArgumentException("Invalid ChessGameFinish Result ");
        FinishType = finishType;
        WinColor = winColor;
    }

    public ChessGameFinishType FinishType { get; }
    public ChessColor? WinColor { get; }
    public bool IsDraw => WinColor is null;

    public string Description => WinColor is { } winner ? $"Won by {winner.Description}" : $"Draw by {FinishType}";
}
