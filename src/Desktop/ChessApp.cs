using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.GameServices;
using KivoChess.Ui;

namespace KivoChess.Desktop;

/// <summary>Starts the game with its first scene, and opens links while it is running.</summary>
public sealed class ChessApp : IApp
{
    /// <summary>
    /// Number of frames without any window after which the start has failed. A normal start needs at most three, even
    /// on a slow computer.
    /// </summary>
    private const int MaxEmptyFrames = 300;

    private LocalDevice? _device;
    private string? _pendingLink;

    /// <summary>Whether to show placeholder ads.</summary>
    public bool Ads { get; init; }

    /// <summary>The link that the game was started with, or null.</summary>
    public string? Link { get; init; }

    /// <summary>
    /// The large features and their web service. Without a value, the game has none of them. The settings file of the
    /// device can switch off each feature.
    /// </summary>
    public GameFeatures Features { get; init; } = new();

    /// <summary>Whether the start has failed and the player wants to try it again without the damaged files.</summary>
    public bool ShouldRestartWithoutDamagedFiles { get; private set; }

    /// <summary>Whether the start has failed without showing any page, not even an error message.</summary>
    public bool HasShownNothing { get; private set; }

    public void Begin(World world)
    {
        var device = _device = LocalPlugins.Register(world, Ads, Link);
        GameFeatures.SetFor(world, () =>
            Features with
            {
                DailyChallenge = Features.DailyChallenge && device.Settings.Flag("daily_challenge"),
                LiveOps = Features.LiveOps && device.Settings.Flag("live_events"),
                Tournaments = Features.Tournaments && device.Settings.Flag("tournaments"),
            }
        );
        world.Shared<StartFailure>().Failed += () => TroublePage.Open(device, restartWithoutDamagedFiles: () =>
            {
                ShouldRestartWithoutDamagedFiles = true;
                world.Quit();
            });
        world.Scenes.Load(0);
        world.Start(QuitIfNothingIsShown(device));
    }

    /// <summary>
    /// Opens a link while the game is running. As at the start, it is opened from the menu, so a player in the middle
    /// of a game sees it when he returns there.
    /// </summary>
    public void Open(string link)
    {
        var isFollowed = _pendingLink is not null;
        _pendingLink = link;
        if (!isFollowed)
            _device!.World.Start(FollowLink(_device));
    }

    /// <summary>
    /// Ends the game if no window appears. Pages that wait for the player do not count as a failure. Frames are counted
    /// instead of seconds, because the computer may be asleep or busy.
    /// </summary>
    private IEnumerator<Wait> QuitIfNothingIsShown(LocalDevice device)
    {
        for (var frame = 0; frame < MaxEmptyFrames; frame++)
        {
            if (ProjectContext.TryGetInstance<WindowsManager>(out var windows) && windows.GetTop() is not null)
                yield break;
            if (device.Pages.Count > 0)
                frame = 0;
            yield return Wait.NextFrame;
        }
        HasShownNothing = true;
        device.World.Quit();
    }

    private IEnumerator<Wait> FollowLink(LocalDevice device)
    {
        yield return Wait.Until(() =>
            device.World.Visible
            && ProjectContext.GetInstance<WindowsManager>()?.GetTop() is MainMenuWindowController { IsSubscribed: true }
            // While the input is locked, a new game may be about to start.
            && !ProjectContext.Service<InputLocker>().IsLocked
        );
        device.FollowLink(_pendingLink!);
        _pendingLink = null;
    }
}
