using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>What the plug-ins share: a folder, a memory, the pages that they lay over the game, and a pulse.</summary>
internal sealed class LocalDevice
{
    private readonly TextStore _savedValues;
    private readonly List<EditableFile> _files = [];
    private SystemTexts? _texts;
    private EditableFile? _settings;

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

    /// <summary>How the device answers where there is nothing to ask.</summary>
    public EditableFile Settings => _settings ??= Open("settings");

    /// <summary>The pages that lie over the game, the uppermost last.</summary>
    public List<SystemPage> Pages { get; } = [];

    /// <summary>A phone remembers this outside the game, so it does not go when the game clears its own settings.</summary>
    public string? this[string name]
    {
        get => _savedValues.Get(name);
        set => _savedValues.Set(name, value);
    }

    /// <summary>Somebody has opened the game through a link while it was running.</summary>
    public event Action<string>? LinkFollowed;

    public void FollowLink(string link) => LinkFollowed?.Invoke(link);

    public DateTime? Time(string name) =>
        DateTime.TryParse(this[name], CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var time) ? time : null;

    public void SetTime(string name, DateTime? time) => this[name] = time?.ToString("O", CultureInfo.InvariantCulture);

    /// <summary>Opens a file that people may edit; see <see cref="EditableFile"/>.</summary>
    public EditableFile Open(string name)
    {
        var file = new EditableFile(World, Folder, name);
        _files.Add(file);
        return file;
    }

    /// <summary>In the player's language, after the picture, which need not wait for it.</summary>
    private IEnumerator<Wait> SetWindowTitle()
    {
        yield return Wait.EndOfFrame;
        if (World.HasWindow) World.Window.SetTitle(Texts["app_name"]);
    }

    /// <summary>After the picture, which the first start must not wait for.</summary>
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
            var written = World.Awaited(Task.Run(() => Array.ConvertAll(files, static file => file.LastWriteTime)));        // a network drive takes its time
            yield return Wait.Until(() => written.IsCompleted);
            for (var i = 0; i < files.Length; i++) files[i].ReadIfChanged(written.Result[i]);
            if (World.HasWindow) this[WindowKey] = World.Window.Place.ToString();
        }
    }

    /// <summary>
    /// Gives the window the place that the player left it in, and the background of the system's theme. Called in the first frame, before there is a
    /// picture. A tall window is not restored if the player asked for a wide one.
    /// </summary>
    private void PrepareWindow()
    {
        Events.Frame -= PrepareWindow;
        World.Camera.Background = SystemPage.BackgroundColor(World.SystemSettings.Dark);
        if (!World.HasWindow || WindowPlace.Parse(this[WindowKey]) is not { } place) return;
        var isAnyShapeWelcome = World.Options.Window.FollowsMonitor || World.Screen.Orientation == Orientation.Portrait;
        if (isAnyShapeWelcome || place.Width > place.Height) World.Window.Place = place;
    }

    /// <summary>A tablet would be lost in the window of a phone.</summary>
    private string WindowKey => $"{World.Window.PlaceKind} of {World.Screen.Profile.Name}";
}

/// <summary>Calls the plug-ins every frame, and once when the game ends in order.</summary>
internal sealed class DeviceEvents : Component, IFrameHook, IAppHook
{
    private bool _hasEnded;

    public event Action? Frame;
    public event Action? Ended;

    /// <summary>After all plug-ins have ended: what they said last is kept too.</summary>
    public event Action? AfterEnded;

    public void OnFrame() => World.Log.Notify(Frame, static listener => listener());
    public void OnFocus(bool focused) { }
    public void OnQuit() => RaiseEnded();
    protected override void OnDestroyed() => RaiseEnded();

    private void RaiseEnded()
    {
        if (_hasEnded) return;
        _hasEnded = true;
        World.Log.Notify(Ended, static listener => listener());
        World.Log.Notify(AfterEnded, static listener => listener());
    }
}
