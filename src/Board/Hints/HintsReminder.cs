using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Board;

/// <summary>
/// Reminds a new player of the board aids in the two matches after the first one: once at the start, and once after
/// many captures.
/// </summary>
/// <param name="currentRound">Returns the current round, or null if there is none.</param>
public sealed class HintsReminder(
    GameProfileManager profile,
    IDataProvider store,
    NewModesLevelsProvider newModes,
    Func<KivoChessGame?> currentRound
)
{
    private const int CapturedPiecesValueToShowTooltip = 17;

    public event Action? OnShowTooltip;

    public void TryShowTooltipOnGameStart()
    {
        if (ReadIfDue() is not { ShowStartTooltip: true } shown)
            return;
        shown.StartTooltipShown = 1;
        Show(shown);
    }

    /// <summary>
    /// Shows the reminder once pieces of enough total value have been captured. Called after each move of the opponent.
    /// </summary>
    public void TryShowTooltipOnCapture()
    {
        if (
            currentRound() is not { ChessGame.HasGameFinished: false } round
            || ReadIfDue() is not { ShowCaptureTooltip: true } shown
        )
            return;
        if (round.CapturedPieces.Sum(piece => ValueOf(piece.Type)) < CapturedPiecesValueToShowTooltip)
            return;
        shown.CaptureTooltipShown = 1;
        Show(shown);
    }

    /// <summary>
    /// Returns which reminders the player has seen in this match, or null if this match has no reminders.
    /// </summary>
    private HintsReminderData? ReadIfDue()
    {
        var matches = profile.TotalFinishedLevels;
        return matches is 1 or 2 && newModes.CurrentNewModesType != NewModesType.NoHints
            ? store.GetValue(DataKeys.GetHintsReminderDataKey(matches), new HintsReminderData { GameNumber = matches })
            : null;
    }

    private void Show(HintsReminderData shown)
    {
        store.SetValue(DataKeys.GetHintsReminderDataKey(profile.TotalFinishedLevels), shown);
        OnShowTooltip?.Invoke();
    }

    private static int ValueOf(ChessPieceType type) =>
        type switch
        {
            ChessPieceType.King => 0,
            _ => ChessConstants.MaterialPrice[type],
        };
}
