using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

public sealed class KivoTransitionTests
{
    [Theory]
    [InlineData(KivoTransitionDirection.FromLeftToRight, 1, 0)]
    [InlineData(KivoTransitionDirection.FromRightToLeft, -1, 0)]
    [InlineData(KivoTransitionDirection.UpToDown, 0, -1)]
    [InlineData(KivoTransitionDirection.DownToUp, 0, 1)]
    public void A_window_slides_in_the_given_direction(KivoTransitionDirection direction, int x, int y)
    {
        using var run = TestRun.Start<Stage>();
        Stage.Manager.Open<Page>();
        Stage.Manager.Open<Once>(new KivoTransition(KivoTransitionType.Forward, direction));
        var content = run.Find<Box>("OneOffView/Content");
        var way = content.Size * new Vector2(x, y);
        Assert.Equal(-way, content.Offset);
        run.Seconds(0.5);
        Assert.Equal(Vector2.Zero, content.Offset);

        Vector2 farthest = default;
        Stage.Manager.Back(new KivoTransition(KivoTransitionType.Back, direction));
        for (var frame = 0; frame < 30; frame++)
        {
            run.Frames(1);
            if (content.Offset.Length() > farthest.Length())
                farthest = content.Offset;
        }
        Assert.True((way - farthest).Length() < way.Length() / 50, $"It went {farthest} instead of {way}");
    }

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
            Assert.Equal((frames, Vector2.One, Vector2.Zero, 0), (frames, sheet.Scale, sheet.Offset, dark.Opacity));
        }
    }

    [Fact]
    public void Interrupted_darkening_keeps_its_full_opacity()
    {
        using var run = TestRun.Start<Stage>();
        Stage.Manager.Open<Page>();
        var (page, blackout) = (
            run.Find<TransitionWindowBehaviour>("PlainView"),
            run.Find<Image>("PlainView/Blackout")
        );
        var strength = blackout.Color.A;
        for (var fade = 0; fade < 4; fade++)
        {
            page.PlayContentBlackoutFade((KivoTransitionType)(fade % 2), 0.3f, AnimationUtils.DefaultCurve);
            run.Seconds(0.1);
            Assert.NotEqual(strength, blackout.Color.A);
        }
        run.Seconds(0.5);
        Assert.Equal((strength, false), (blackout.Color.A, blackout.Node.Active));
    }
}
