using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>What the guided first game is about, and how its parts move.</summary>
public static class TutorialConstants
{
    /// <summary>From where the pawn goes, past what, and to where.</summary>
    public static IReadOnlyList<ChessSquare> HighlightedTiles { get; } = [ChessSquare.E2, ChessSquare.E3, ChessSquare.E4];

    /// <summary>The pawn, where it goes, and the rook that ends the game.</summary>
    public static IReadOnlyList<ChessSquare> ChallengeHighlightedTiles { get; } = [ChessSquare.B2, ChessSquare.B3, ChessSquare.F5];

    /// <summary>The rook's way, beginning with its end.</summary>
    public static IReadOnlyList<ChessSquare> ChallengeHighlightedTilesLastStep { get; } =
        [ChessSquare.A5, ChessSquare.B5, ChessSquare.C5, ChessSquare.D5, ChessSquare.E5];

    public const float StartDelay = 1;
    public const float BackFadeDuration = 0.3f;

    /// <summary>Of the hole over a button; tablets have round ones.</summary>
    public const float CutoutRadius = 6;

    public const float ToastMoveDuration = 0.3f;
    public const float ToastPosOffset = 10;

    public const float FingerScale = 1.275f;
    public const float FingerMoveDuration = 0.75f;
    public const float FingerScaleDuration = 0.2f;
    public const float FingerShowDelay = 1;

    public const string ActiveScreen = "tutorial";
}
