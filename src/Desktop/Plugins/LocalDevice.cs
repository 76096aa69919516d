using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Things that all plug-ins share: a folder, saved values, the pages that are shown above the game, and events.
/// </summary>
internal sealed class LocalDevice
{
    private readonly TextStore _savedValues;
    private readonly List<SettingsFile> _files = [];
    private SystemTexts? _texts;
    private SettingsFile? _settings;

    public LocalDevice(World world)
    {
        World = world;
        Folder = Path.Combine(world.Files.Data, "device");
        _savedValues = new(world.Files, Path.Combine("device", "memory.json"));
        var node = new Node("Device");
        node.KeepAcrossScenes();
        Events = node.Add<DeviceEvents>();
        Events.Frame += PrepareWindow;
        Events.AfterEnded += _savedValues.Flush;
        world.Start(SetWindowTitle());
        world.Start(SaveValues());
        world.Start(WatchFiles());
    }

    public World World { get; }
    public string Folder { get; }
    public SystemTexts Texts => _texts ??= new(World);
    public DeviceEvents Events { get; }

    /// <summary>
    /// Settings file with values that a phone would report but a desktop does not have, such as the region.
    /// </summary>
    public SettingsFile Settings => _settings ??= Open("settings");

    /// <summary>The open pages above the game. The last one is on top.</summary>
    public List<SystemPage> Pages { get; } = [];

    /// <summary>
    /// Saved values of the device. They are separate from the game's own data, so that they remain when the player
    /// resets the game.
    /// </summary>
    public string? this[string name]
    {
        get => _savedValues.Get(name);
        set => _savedValues.Set(name, value);
    }

    /// <summary>Raised when the player has opened a link while the game was running.</summary>
    public event Action<string>? LinkFollowed;

    public void FollowLink(string link) => LinkFollowed?.Invoke(link);

    public DateTime? Time(string name) =>
        DateTime.TryParse(this[name], CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var time)
            ? time
            : null;

    public void SetTime(string name, DateTime? time) => this[name] = time?.ToString("O", CultureInfo.InvariantCulture);

    /// <summary>Opens a file that people may edit.</summary>
    public SettingsFile Open(string name)
    {
        var file = new SettingsFile(World, Folder, name);
        _files.Add(file);
        return file;
    }

    /// <summary>
    /// Sets the title in the player's language. This waits until the first frame is visible, so that the game starts
    /// faster.
    /// </summary>
    private IEnumerator<Wait> SetWindowTitle()
    {
        yield return Wait.EndOfFrame;
        if (World.HasWindow)
            World.Window.SetTitle(Texts["app_name"]);
    }

    /// <summary>Saves changed values after each frame, so that the first frame does not have to wait for it.</summary>
    private IEnumerator<Wait> SaveValues()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            _savedValues.Flush();
        }
    }

    private IEnumerator<Wait> WatchFiles()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            var files = _files.ToArray();
            // On another thread, because a network drive can be slow.
            var written = World.RegisterTask(
                Task.Run(() => Array.ConvertAll(files, static file => file.LastWriteTime))
            );
            yield return Wait.Until(() => written.IsCompleted);
            for (var i = 0; i < files.Length; i++)
                files[i].ReadIfChanged(written.Result[i]);
            if (World.HasWindow)
                this[WindowKey] = World.Window.Place.ToString();
        }
    }

    /// <summary>
    /// Restores the window's last position and size, and sets the background colour of the system's theme. Called in
    /// the first frame, before anything is visible. A tall window is not restored if the player has asked for a wide
    /// one.
    /// </summary>
    private void PrepareWindow()
    {
        Events.Frame -= PrepareWindow;
        World.Camera.Background = SystemPage.BackgroundColor(World.SystemSettings.Dark);
        if (!World.HasWindow || WindowPlace.Parse(this[WindowKey]) is not { } place)
            return;
        var isAnyShapeWelcome = World.Options.Window.FollowsMonitor || World.Screen.Orientation == Orientation.Portrait;
        if (isAnyShapeWelcome || Screen.OrientationOf(new(place.Width, place.Height)) == Orientation.Landscape)
            World.Window.Place = place;
    }

    /// <summary>
    /// Key for the position of the window. Each device profile has its own, because their windows have different sizes.
    /// </summary>
    private string WindowKey => $"{World.Window.PlaceKey} of {World.Screen.Profile.Name}";
}

/// <summary>Raises events for the plug-ins: in each frame, and once at a normal end of the game.</summary>
internal sealed class DeviceEvents : Component, IFrameHook, IAppHook
{
    private bool _hasEnded;

    public event Action? Frame;
    public event Action? Ended;

    /// <summary>
    /// Raised after <see cref="Ended"/>, so that values which the plug-ins have changed there are saved too.
    /// </summary>
    public event Action? AfterEnded;

    public void OnFrame() => World.Log.Notify(Frame, static listener => listener());

    public void OnFocus(bool focused) { }

    public void OnQuit() => RaiseEnded();

    protected override void OnDestroyed() => RaiseEnded();

    private void RaiseEnded()
    {
        if (_hasEnded)
            return;
        _hasEnded = true;
        World.Log.Notify(Ended, static listener => listener());
        World.Log.Notify(AfterEnded, static listener => listener());
    }
}
