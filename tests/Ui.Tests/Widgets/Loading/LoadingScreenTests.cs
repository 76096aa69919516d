/*
 * Opens and closes the loading screen over the gallery and records its close callback in _calls.
 * The constructor waits until the window manager exists, and each step then lets the closing
 * finish before the next.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class LoadingScreenTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();
    private readonly WindowsManager _manager;
    private readonly List<string> _calls = [];

    public LoadingScreenTests()
    {
        _run.Seconds(0.5);
        _manager = _run.World.First<WindowsManager>()!;
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_loading_screen_reports_once_that_it_was_closed()
    {
        _manager.Open<LoadingScreen, Action?>(() => _calls.Add("closed"));
        _run.Tap("LoadingScreen/Content/Safe/Back");
        _run.Seconds(0.2);
        // Without a callback, closing must work too and add nothing to _calls.
        _manager.Open<LoadingScreen>();
        _run.Seconds(0.2);
        _run.Back();
        _manager.Open<LoadingScreen, Action?>(() => throw new InvalidOperationException("no such month"));
        _run.Seconds(0.2);
        // An exception in the callback is reported as an error, yet the screen still closes.
        _run.ExpectError("no such month");
        _manager.Back();
        _run.Seconds(0.2);
        Assert.Equal(["closed"], _calls);
        _manager.Open<LoadingScreen, Action?>(() => _calls.Add("answered at once"));
        // Closed in the same frame in which it was opened, before its opening animation could run.
        _manager.Close<LoadingScreen>();
        _run.Seconds(0.7);
        Assert.Equal(["closed", "answered at once"], _calls);
        Assert.True(_manager.GetTop() is GalleryWindow { IsSubscribed: true });
    }
}
