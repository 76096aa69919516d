using System.IO.Compression;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Native;
using KivoChess.Ui;
using Newtonsoft.Json;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Live events without the game around them. The test decides about the player's progress and the server's responses.
/// </summary>
internal sealed class EventWorld : IDisposable
{
    /// <summary>Usual start date of an event in these tests.</summary>
    public const string Yesterday = "2026-03-18T07:00:00Z";

    /// <summary>
    /// Contained in the banner pack and in the resource pack, because an event can also be offered without a banner
    /// pack.
    /// </summary>
    private static readonly (string, string)[] _bannerView =
    [
        ("data/banner.xml", """<Data type="LiveOpsBannerData" bannerPhone="banner" bannerTablet="banner"/>"""),
        (
            "templates/banner.xml",
            """<Template for="LiveOpsBannerVcDefault"><Use template="widgets/live-ops/banner"/></Template>"""
        ),
    ];
    private static readonly byte[] _banner = Zip([.. _bannerView, .. Texts()]);
    private static readonly byte[] _resources = Zip([
        .. _bannerView,
        ("data/event.xml", """<Data type="LiveOpsBundleData" uiScreenSettings="data/windows"/>"""),
        .. TestPacks.MinimalScreen,
        (
            "data/finish.xml",
            """<Data type="LiveOpsFinishPopupItemsScriptable"><eventIcon template="sign"/><medals template="sign"/></Data>"""
        ),
        (
            "templates/sign.xml",
            """<Template for="LiveOpsFinishLayoutEventIcon"><Box name="Sign"><LiveOpsFinishLayoutEventIcon/></Box></Template>"""
        ),
    ]);
    private static readonly byte[] _texts = Zip(Texts());

    /// <summary>Two levels in the first stage and one in the second. The second level gives a medal.</summary>
    public static readonly byte[] Levels = TestPacks.CreateLevelPack(
        (
            "LiveOpsSequence",
            """{"Levels":[{"S":0,"D":0,"Id":"a"},{"S":0,"D":1,"Id":"b"},{"S":1,"D":2,"Id":"c"}],"Rewards":[{"type":"award","level":2,"value":1},{"type":"hint","level":3,"value":5}]}"""
        )
    );

    private readonly Dictionary<string, object> _events = [];
    private byte[] _levels = Levels;

    public EventWorld(string now = "2026-03-19 12:00", DateTime? installed = null, [CallerMemberName] string test = "")
    {
        Installed = installed ?? DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture).AddDays(-30);
        Server.Pages["/event"] = _ => Content;
        Server.Pages["/coord"] = _ =>
            $$"""{"success":true,"content":{"api":["{{Server.Url}}/1","{{Server.Url}}/2"]},"errors":[]}""";
        foreach (var mirror in (string[])["/1/", "/2/"])
        foreach (
            var (name, pack) in new Dictionary<string, byte[]>
            {
                ["banner"] = _banner,
                ["resources"] = _resources,
                ["texts"] = _texts,
                ["levels"] = Levels,
            }
        )
            Server.Pages[mirror + name] = _ => new(Body: pack);
        Run = TestRun.Start(Begin, now: now, options: new() { Reachability = Reachability.Local }, test: test);
        Run.Seconds(0.5); // completes the request that is sent at the start, before the test offers its first events
    }

    public TestRun Run { get; }
    public NastyServer Server { get; } = new();

    /// <summary>The server's response to a request for events.</summary>
    public string Content => JsonConvert.SerializeObject(new { content = _events.Values });
    public DateTime Installed { get; set; }
    public int WonMatches { get; set; }
    public int Session { get; set; } = 1;
    public long FreeBytes { get; set; } = long.MaxValue;
    public TestGame Game { get; private set; } = null!;

    /// <summary>Names and parameters of all analytics events, in order.</summary>
    public List<string> AnalyticsEvents { get; } = [];
    public LiveOpsController Controller => LiveOpsContext.GetInstance<LiveOpsController>()!;
    public LiveOpsEvent Event => Controller.CurrentEvent!;
    public static SettingsStore Settings => new();
    public LiveOpsProgressCollection SavedProgress => new(Settings);

    /// <summary>Offers an event, or another version of it.</summary>
    /// <param name="start">Start date in UTC, which is also the time zone of these tests.</param>
    public EventWorld Offer(
        int id,
        string? start = null,
        double days = 14,
        double daysHiddenFromNewPlayers = 0,
        bool isStartEvent = false,
        int type = 0,
        string version = "2026-01-01T00:00:00Z",
        bool withBanner = true,
        params (string Name, string Value)[] conditions
    )
    {
        var all = conditions.ToDictionary(one => one.Name, one => one.Value);
        if (start is not null)
            all["start_date"] = start;
        _events[$"{id}"] = new
        {
            id,
            updated_at = version,
            local_prefix = "x",
            analytics_id = $"event{id}",
            start_event = isStartEvent,
            duration = (int)(days * 86_400),
            duration_min = (int)(daysHiddenFromNewPlayers * 86_400),
            conditions = all,
            seasonal_type = type,
            custom_awards = new { id, awards = new[] { new { external_id = 70 + id, value = 1 } } },
            level_pack = Pack("levels", _levels),
            resource_pack = Pack("resources", _resources),
            localization = Pack("texts", _texts),
            banner_pack = withBanner ? Pack("banner", _banner) : null,
        };
        return this;

        object Pack(string name, byte[] content) =>
            new
            {
                id,
                updated_at = version,
                url = name,
                size = content.Length,
            };
    }

    /// <summary>Sets the levels of the events that are offered from now on.</summary>
    /// <param name="levels">One letter for each level. A space separates stages.</param>
    /// <param name="levelsForMedal">Number of won levels that give the medal.</param>
    public EventWorld SetLevels(string levels, int levelsForMedal)
    {
        var sequence = new
        {
            Levels = levels
                .Split(' ')
                .SelectMany(
                    static (stage, i) =>
                        stage.Select(level => new
                        {
                            S = i,
                            D = 0,
                            Id = $"{level}",
                        })
                ),
            Rewards = new[]
            {
                new
                {
                    type = "award",
                    level = levelsForMedal,
                    value = 1,
                },
            },
        };
        _levels = TestPacks.CreateLevelPack(("LiveOpsSequence", JsonConvert.SerializeObject(sequence)));
        Server.Pages["/1/levels"] = Server.Pages["/2/levels"] = _ => new(Body: _levels);
        return this;
    }

    public void RemoveOffer(int id) => _events.Remove($"{id}");

    /// <summary>Starts a new session, which requests the configuration, and waits for the responses.</summary>
    public EventWorld StartSession(double seconds = 0.5)
    {
        Session++;
        Game.StartSession();
        Run.Seconds(seconds);
        return this;
    }

    /// <summary>Sets the clock and returns to the game as if it had been in the background meanwhile.</summary>
    public void ComeBackOn(string date)
    {
        Run.World.Clock.Local = DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture);
        foreach (var hook in Run.World.All<IAppHook>().ToArray())
            hook.OnFocus(true);
        Run.Seconds(0.5);
    }

    /// <summary>Lets time pass in steps of one second for each frame.</summary>
    public void Wait(int seconds)
    {
        Run.World.Clock.SetFixedStep(1);
        Run.Frames(seconds);
        Run.World.Clock.SetFixedStep(TestRun.FrameSeconds);
    }

    public static byte[] Zip(params (string Path, string Text)[] files)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (path, text) in files)
            {
                using var stream = zip.CreateEntry(path, CompressionLevel.NoCompression).Open();
                stream.Write(Encoding.UTF8.GetBytes(text));
            }
        return bytes.ToArray();
    }

    public void Dispose()
    {
        Run.Dispose();
        Server.Dispose();
    }

    private static (string, string)[] Texts() =>
        [
            (
                "texts.xml",
                """<Data type="LocalizationTextFiles"><filesList><Item languageCodeFull="en" file="texts/en.json" isDefault="true"/></filesList></Data>"""
            ),
            (
                "texts/en.json",
                """{"LocalizationList":[{"Key":"liveops_title","Value":"A journey"},{"Key":"liveops_active_timer_d","Value":"d"},{"Key":"liveops_active_timer_h","Value":"h"}]}"""
            ),
        ];

    private void Begin(World world)
    {
        world.Native.Register("com.kivolane.analytics.engine.AnalyticsPlugin", new Analytics(AnalyticsEvents));
        var texts = new LocalizationTextFileProvider(
            new English(),
            world.Assets.Load<LocalizationRichFiles>("texts/languages"),
            cultures: null
        );
        texts.Initialize();
        var localization = new LocalizationController(texts);
        localization.Initialize();
        LocalizationControllerBase.Instance = localization;

        var host = new Box("Host");
        host.Add<Canvas>();
        var windows = host.Add<WindowsManager>();
        windows.Initialize(new LocalizationListener(localization));
        Game = new(this);
        var controller = host.Add<LiveOpsController>();
        controller.Settings.ConfigUrl = Server.Url + "/event";
        controller.Settings.CdnUrl = Server.Url + "/coord";
        controller.Initialize(
            new(
                DispatchProxy.Create<IKivoAbProvider, NullProxy>(),
                Game,
                Settings,
                new GeneralJsonProvider(),
                new LocalizationListener(localization),
                SavedProgress,
                Game,
                windows,
                new EngineWebRequestProvider(windows),
                Device()
            )
        );
    }

    private IKivoUtils Device()
    {
        var device = DispatchProxy.Create<IKivoUtils, NullProxy>();
        ((NullProxy)device).FreeBytes = () => FreeBytes;
        return device;
    }

    private sealed class English : ILanguageDetector
    {
        public string[] GetLocalizationCodes() => ["en"];

        public List<LocalizationLanguage> GetLanguages() => [];
    }

    private sealed class Analytics(List<string> reports) : NativePlugin
    {
        public void AnalyticsSendEvent(string name, string json) => reports.Add($"{name} {json}");
    }

    /// <summary>
    /// Implements an interface whose methods do nothing and return null. A method that returns a number returns the
    /// free disk space.
    /// </summary>
    public class NullProxy : DispatchProxy
    {
        public Func<long>? FreeBytes { get; set; }

        protected override object? Invoke(MethodInfo? method, object?[]? args) =>
            method?.ReturnType == typeof(long) ? FreeBytes?.Invoke() ?? 0 : null;
    }
}
