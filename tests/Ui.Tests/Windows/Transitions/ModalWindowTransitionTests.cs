/*
 * Opens one sheet above another and checks that the lower one shrinks and darkens, and that it
 * returns to scale one, offset zero and no darkness. The second test does this while the upper
 * sheet is still opening, once by going back and once by destroying its view.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

public sealed class ModalWindowTransitionTests
{
    [Theory]
    [InlineData("phone")]
    [InlineData("tablet")]
    public void A_sheet_shrinks_below_another_one_and_is_restored_by_the_back_key(string device)
    {
        using var run = TestRun.Start<Stage>(device == "phone" ? DeviceProfile.Phone : DeviceProfile.Tablet);
        Stage.Manager.Open<Page>();
        run.Tap("PlainView/Content/Buttons/Sheet");
        run.Seconds(0.5);
        Assert.Equal(device == "tablet", run.Find<Node>("SheetView/Dim").Active);

        var (sheet, dark) = (run.Find<Box>("SheetView/Frame/Content"), run.Find<Group>("SheetView/Frame/Content/Dark"));
        Stage.Manager.Open<SecondSheet>(
            new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New),
            isPopup: true
        );
        run.Seconds(0.5);
        Assert.Equal((new Vector2(0.95f), 1), (sheet.Scale, dark.Opacity));
        // For a sheet 1000 high this is 12 / 0.95 + 1000 * 0.05 / 2, or about 12.63 + 25 = 37.63.
        Assert.Equal(12 / 0.95f + sheet.Size.Y * 0.05f / 2, sheet.Offset.Y, 0.01f);

        run.Back();
        run.Seconds(0.5);
        Assert.Equal((Vector2.One, Vector2.Zero, 0), (sheet.Scale, sheet.Offset, dark.Opacity));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sheet_is_restored_after_another_one_was_closed_while_opening(bool isDestroyed)
    {
        using var run = TestRun.Start<Stage>();
        Stage.Manager.Open<Page>();
        run.Tap("PlainView/Content/Buttons/Sheet");
        run.Seconds(0.5);
        var (sheet, dark) = (run.Find<Box>("SheetView/Frame/Content"), run.Find<Group>("SheetView/Frame/Content/Dark"));
        // Interrupts the opening after 0, 3, 6 and so on up to 18 frames. The lower sheet is
        // reused, so a wrong scale would also add up.
        for (var frames = 0; frames < 20; frames += 3)
        {
            var second = Stage.Manager.Open<SecondSheet>(
                new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New),
                isPopup: true
            )!;
            run.Frames(frames);
            if (isDestroyed)
            {
                second.GetView()!.Destroy();
                run.Frames(1);
                run.Back();
            }
            else
                Stage.Manager.Back(1);
            run.Seconds(1);
            // The frame count stands on both sides so that a failure shows at which moment it
            // happened.
            Assert.Equal((frames, Vector2.One, Vector2.Zero, 0), (frames, sheet.Scale, sheet.Offset, dark.Opacity));
        }
    }
}
