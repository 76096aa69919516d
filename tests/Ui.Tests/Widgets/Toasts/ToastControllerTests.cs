/*
 * Tests the gallery's toast: its height follows its text, and showing and hiding may interrupt
 * each other without leaving it half visible.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class ToastControllerTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_toast_grows_with_its_text_and_stays_if_it_is_shown_again_while_hiding()
    {
        _run.Tap("Header/Toast");
        _run.Seconds(0.5);
        var toast = _run.World.First<ToastController>()!;
        Assert.Equal(90, toast.Box.Size.Y);
        toast.OnLanguageChange(
            "You are offline",
            string.Join(' ', Enumerable.Repeat("Days you have loaded can still be played.", 5))
        );
        // The sentence repeated five times needs several lines, so the toast grows beyond its 90
        // units.
        Assert.InRange(toast.Box.Size.Y, 120, 200);
        _run.Tap("Toasts/Toast/Close");
        // Five frames leave the hiding unfinished.
        _run.Frames(5);
        toast.OnInit(new("Something else", "", null, overrideColors: true));
        // Shows, hides and at once shows again from within the callbacks. The last call has no
        // animation, so it must set the resting offset and full opacity itself.
        toast.PlayShow(() => toast.PlayHide(() => toast.PlayShow(null, animate: false), animate: true), animate: true);
        _run.Seconds(2);
        Assert.True(toast.Node.ActiveInTree);
        Assert.Equal((-8, 1), (toast.Box.Offset.Y, toast.Node.Get<Group>()!.Opacity));
        Assert.Equal(["toast there"], _run.Find<GalleryWindow>("Gallery").Events);
    }
}
