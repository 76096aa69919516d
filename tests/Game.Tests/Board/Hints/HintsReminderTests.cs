/*
 * Checks when the hints reminder raises its tooltip event. The local function plays one game start
 * and one capture with a new reminder each time, so what was already shown must be remembered
 * outside the reminder. A running total of the events is compared after each step.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class HintsReminderTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void Reminders_of_the_board_aids_appear_once_at_the_start_and_once_after_many_captures()
    {
        var store = new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        var profile = new GameProfileManager(store);
        Start("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1");
        var shown = 0;
        Remind(NewModesType.Off);
        Assert.Equal(0, shown); // there are no reminders in the first match, because it has the tutorial
        profile.TotalFinishedLevels = 1;
        foreach (var piece in "rrbn")
            Round.CapturedPieces.Add((ChessPiece.Parse(piece).Type, ChessColor.Black));
        Remind(NewModesType.NoHints);
        Assert.Equal(0, shown);
        // Both triggers fire here, but the total grows by one: four captured pieces are not enough
        // for the second reminder.
        Remind(NewModesType.Off);
        Assert.Equal(1, shown);
        Round.CapturedPieces.AddRange([
            (ChessPieceType.Pawn, ChessColor.White),
            (ChessPieceType.Pawn, ChessColor.Black),
        ]);
        // With six captured pieces the second reminder appears, and the repeated call must not add
        // a third.
        Remind(NewModesType.Off);
        Remind(NewModesType.Off);
        Assert.Equal(2, shown);
        profile.TotalFinishedLevels = 3;
        Remind(NewModesType.Off);
        Assert.Equal(2, shown);

        void Remind(NewModesType modes)
        {
            // The reminder reads the round through a function, so it sees the pieces that the test
            // adds later.
            var reminder = new HintsReminder(profile, store, new(modes), () => Round);
            reminder.OnShowTooltip += () => shown++;
            reminder.TryShowTooltipOnGameStart();
            reminder.TryShowTooltipOnCapture();
        }
    }
}
