using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>Numbers that the match and its screens share. Where things stand on the board is in the board's own <c>BoardPlaces</c> and <c>BoardSortingOrders</c>.</summary>
public static class ChessConstants
{
    /// <summary>Round wins that end a match, until the player has chosen.</summary>
    public const int WinRoundsDefault = 5;
    public const int WinRoundsTutorial = 3;
    public const int NewModesWinRoundsTutorial = 1;

    // What a round notes for statistics when no level has configured it, or the balance that ships with the game.
    public const int NoLevel = -1;
    public const string EmptyBalance = "empty", DefaultBalance = "default";

    /// <summary>The widths of the tooltips as shares of the window's.</summary>
    public const float CheckTooltipBodyScaleX = 0.65f, HintsReminderTooltipBodyScaleX = 0.75f;

    /// <summary>Pieces of a copied board stand this much higher in the drawing order than they did.</summary>
    public const int PieceWinScreenAddedOrder = 4;

    /// <summary>What the player can choose from.</summary>
    public static IReadOnlyList<int> WinRounds { get; } = [3, 5, 11, 15];

    public static IReadOnlyDictionary<ChessPieceType, int> MaterialPrice { get; } = new Dictionary<ChessPieceType, int>
    {
        [ChessPieceType.Pawn] = 1,
        [ChessPieceType.Knight] = 2,
        [ChessPieceType.Bishop] = 3,
        [ChessPieceType.Rook] = 5,
        [ChessPieceType.Queen] = 9,
        [ChessPieceType.King] = 100,
    };
}
