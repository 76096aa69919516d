using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.GameServices;
using KivoChess.Ui;

namespace KivoChess.Desktop;

/// <summary>The game as a whole: it begins with its first scene.</summary>
public sealed class ChessApp : IApp
{
    /// <summary>The start takes three at most, however long each of them is.</summary>
    private const int MaxEmptyFrames = 300;

    private LocalDevice? _device;
    private string? _pendingLink;

    /// <summary>Shows placeholder advertisements.</summary>
    public bool Ads { get; init; }

    /// <summary>With which the game was opened.</summary>
    public string? Link { get; init; }

    /// <summary>
    /// The large features, and the service that answers them; without a word there are none. The device's settings file can switch each of
    /// them off.
    /// </summary>
    public GameFeatures Features { get; init; } = new();

    /// <summary>The start failed, and the player wants another one without what was in the way.</summary>
    public bool WantsFreshStart { get; private set; }

    /// <summary>The start has led to no page at all, not even to one that says so.</summary>
    public bool HasNoWindow { get; private set; }

    public void Begin(World world)
    {
        var device = _device = LocalPlugins.Register(world, Ads, Link);
        GameFeatures.Offer(world, () => Features with
        {
            DailyChallenge = Features.DailyChallenge && device.Settings.Flag("daily_challenge"),
            LiveOps = Features.LiveOps && device.Settings.Flag("live_events"),
            Tournaments = Features.Tournaments && device.Settings.Flag("tournaments"),
        });
        world.Shared<StartFailure>().Failed += () => TroublePage.Open(device, startFresh: () =>
        {
            WantsFreshStart = true;
            world.Quit();
        });
        world.Scenes.Load(0);
        world.Start(WaitForFirstWindow(device));
    }

    /// <summary>
    /// A link that was opened while the game runs leads to where it would at a start: from the menu. Who plays is not torn away, but finds himself
    /// there when he comes back to it.
    /// </summary>
    public void Open(string link)
    {
        var isFollowed = _pendingLink is not null;
        _pendingLink = link;
        if (!isFollowed) _device!.World.Start(FollowLink(_device));
    }

    /// <summary>Before it there may be pages that wait for the player. Frames, not seconds: a computer may sleep or be busy meanwhile.</summary>
    private IEnumerator<Wait> WaitForFirstWindow(LocalDevice device)
    {
        for (var frame = 0; frame < MaxEmptyFrames; frame++)
        {
            if (ProjectContext.TryGetInstance<WindowsManager>(out var windows) && windows.GetTop() is not null) yield break;
            if (device.Pages.Count > 0) frame = 0;
            yield return Wait.NextFrame;
        }
        HasNoWindow = true;
        device.World.Quit();
    }

    private IEnumerator<Wait> FollowLink(LocalDevice device)
    {
        yield return Wait.Until(() => device.World.Visible && ProjectContext.GetInstance<WindowsManager>()?.GetTop() is MainMenuWindowController { IsSubscribed: true }
            && !ProjectContext.Service<InputLocker>().IsLocked);     // else a new game is about to begin
        device.FollowLink(_pendingLink!);
        _pendingLink = null;
    }
}
