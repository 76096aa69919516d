using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>Squares of the tutorial's moves, and durations and sizes of its animations.</summary>
public static class TutorialConstants
{
    /// <summary>Start, middle and end of the pawn's move.</summary>
    public static IReadOnlyList<ChessSquare> HighlightedTiles { get; } =
    [ChessSquare.E2, ChessSquare.E3, ChessSquare.E4];

    /// <summary>Start and end of the pawn's move, and the rook that gives checkmate.</summary>
    public static IReadOnlyList<ChessSquare> ChallengeHighlightedTiles { get; } =
    [ChessSquare.B2, ChessSquare.B3, ChessSquare.F5];

    /// <summary>Squares of the rook's move, starting with its destination.</summary>
    public static IReadOnlyList<ChessSquare> ChallengeHighlightedTilesLastStep { get; } =
    [ChessSquare.A5, ChessSquare.B5, ChessSquare.C5, ChessSquare.D5, ChessSquare.E5];

    public const float StartDelay = 1;
    public const float BackFadeDuration = 0.3f;

    /// <summary>Corner radius of the hole over a button on phones. On tablets the holes are circles.</summary>
    public const float CutoutCornerRadius = 6;

    public const float ToastMoveDuration = 0.3f;
    public const float ToastPosOffset = 10;

    public const float FingerScale = 1.275f;
    public const float FingerMoveDuration = 0.75f;
    public const float FingerScaleDuration = 0.2f;
    public const float FingerShowDelay = 1;

    public const string ActiveScreen = "tutorial";
}
