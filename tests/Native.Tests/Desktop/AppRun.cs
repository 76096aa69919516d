using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Native.Tests.Desktop;

/// <summary>
/// Starts the services as the app does, with the desktop's plug-ins, and writes a journal of their events.
/// </summary>
internal sealed class AppRun : IDisposable
{
    public readonly List<string> Journal = [];
    private readonly TestRun _run;

    public AppRun(
        bool ads = false,
        DeviceProfile? profile = null,
        WorldOptions? options = null,
        Action<World>? before = null
    ) =>
        _run = TestRun.Start(
            world =>
            {
                LocalPlugins.Register(world, ads, link: "kivo://open");
                before?.Invoke(world);
                world.Shared<Holder>().Journal = Journal;
                new Node("ProjectContext").Add<Services>();
            },
            profile,
            options: options
        );

    public TestRun Run => _run;

    public static T Get<T>()
        where T : class => ProjectContext.Service<T>();

    /// <summary>Answers the consent question and waits until all services have started.</summary>
    public AppRun Started(bool keepRecords = true)
    {
        Tap(keepRecords ? "Consent/Safe/Page/Answers/Yes" : "Consent/Safe/Page/Answers/No");
        _run.Until(() => Journal.Contains("groups"));
        return this;
    }

    /// <summary>Waits for a frame, so that the element is visible, and taps it.</summary>
    public void Tap(string path)
    {
        _run.Frames(1);
        _run.Tap(path);
    }

    /// <summary>Returns the events since the last call.</summary>
    public string Told()
    {
        var told = string.Join(", ", Journal);
        Journal.Clear();
        return told;
    }

    /// <summary>
    /// Changes a file of the device as the player would with a text editor, after all writes of the game have finished.
    /// </summary>
    public void Edit(string file, string text)
    {
        _run.World.Files.Finish();
        File.WriteAllText(Path.Combine(_run.World.Files.Data, "device", file + ".json"), text);
    }

    public void Dispose() => _run.Dispose();

    internal sealed class Holder
    {
        public List<string> Journal = null!;
    }

    /// <summary>
    /// Starts the services in three steps: at once, after the consent answer, and after the player's groups for A/B
    /// tests are known.
    /// </summary>
    internal sealed class Services : ProjectContext
    {
        protected override void InitContainer()
        {
            var journal = World.Shared<Holder>().Journal;
            KivoLaneAnalytics.OnBeforeSplashScreen();
            var app = new KivoAppController();
            app.ConsentShown += () => journal.Add("consent shown");
            app.Initialized += _ => journal.Add("app started");
            app.AppStateChanged += state => journal.Add($"{state}");
            app.SessionStateChanged += state => journal.Add($"session {state}");
            app.EngineFocusChanged += focused => journal.Add(focused ? "focus" : "no focus");
            app.ConsentAccepted += OnFirstConsent;
            Bind<IKivoAppController>(app);
            var utils = new KivoUtils();
            Bind(utils);
            Bind<IKivoUtils>(utils);
            Bind(new KivoZendesk());
            var groups = new TemplateAbController();
            Bind<IKivoAbController>(groups);
            AddCallback<IKivoAbController>(_ => journal.Add("groups"));

            void OnFirstConsent(bool accepted)
            {
                app.ConsentAccepted -= OnFirstConsent;
                journal.Add($"consent {accepted}");
                KivoCrashlytics.Implementation = new KivoExceptionLoggerAndroid();
                Node.Add<KivoCrashlytics>();
                var config = new KivoConfig();
                config.ConfigUpdated += () => journal.Add("configuration");
                Bind<IConfigController>(config);
                var ads = new AdsManager();
                ads.Initialized += _ => journal.Add("ads started");
                ads.InterstitialStateChanged += state => journal.Add($"interstitial {state}");
                ads.RewardedStateChanged += state => journal.Add($"rewarded {state}");
                Bind(ads);
            }
        }
    }
}
