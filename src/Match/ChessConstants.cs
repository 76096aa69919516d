using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>
/// Numbers that the match and its screens share. Positions on the board are in <c>BoardPlaces</c> and
/// <c>BoardSortingOrders</c>.
/// </summary>
public static class ChessConstants
{
    /// <summary>Number of rounds to win in a match, until the player chooses another one.</summary>
    public const int WinRoundsDefault = 5;
    public const int WinRoundsTutorial = 3;
    public const int NewModesWinRoundsTutorial = 1;

    // Values for analytics: for rounds without a configured level, and for the configuration that is shipped with the
    // game.
    public const int NoLevel = -1;
    public const string EmptyBalance = "empty";
    public const string DefaultBalance = "default";

    /// <summary>Width of the tooltip about a check, as a fraction of the window's width.</summary>
    public const float CheckTooltipBodyScaleX = 0.65f;

    /// <summary>Width of the tooltip about the board aids, as a fraction of the window's width.</summary>
    public const float HintsReminderTooltipBodyScaleX = 0.75f;

    /// <summary>Added to the sorting order of pieces on the result screen's copy of the board.</summary>
    public const int PieceWinScreenAddedOrder = 4;

    /// <summary>Numbers of rounds to win from which the player can choose.</summary>
    public static IReadOnlyList<int> WinRounds { get; } = [3, 5, 11, 15];

    public static IReadOnlyDictionary<ChessPieceType, int> MaterialPrice { get; } =
        new Dictionary<ChessPieceType, int>
        {
            [ChessPieceType.Pawn] = 1,
            [ChessPieceType.Knight] = 2,
            [ChessPieceType.Bishop] = 3,
            [ChessPieceType.Rook] = 5,
            [ChessPieceType.Queen] = 9,
            [ChessPieceType.King] = 100,
        };
}
