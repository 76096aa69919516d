using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Native.Tests;

/// <summary>The services as the app starts them, on the plug-ins of the desktop, with a journal of what they say.</summary>
internal sealed class AppRun : IDisposable
{
    public readonly List<string> Journal = [];
    private readonly TestRun _run;

    public AppRun(bool ads = false, DeviceProfile? profile = null, WorldOptions? options = null, Action<World>? before = null) =>
        _run = TestRun.Start(world =>
        {
            LocalPlugins.Register(world, ads, link: "kivo://open");
            before?.Invoke(world);
            world.Shared<Holder>().Journal = Journal;
            new Node("ProjectContext").Add<Services>();
        }, profile, options: options);

    public TestRun Run => _run;
    public static T Get<T>() where T : class => ProjectContext.Service<T>();

    /// <summary>The services, once the player has answered and all of them have started.</summary>
    public AppRun Started(bool keepRecords = true)
    {
        Tap(keepRecords ? "Consent/Safe/Page/Answers/Yes" : "Consent/Safe/Page/Answers/No");
        _run.Until(() => Journal.Contains("groups"));
        return this;
    }

    /// <summary>A finger can only touch what was shown for a moment.</summary>
    public void Tap(string path)
    {
        _run.Frames(1);
        _run.Tap(path);
    }

    /// <summary>What was said since the last time.</summary>
    public string Told()
    {
        var told = string.Join(", ", Journal);
        Journal.Clear();
        return told;
    }

    /// <summary>As someone with a text editor does, who is never as quick as the disk.</summary>
    public void Edit(string file, string text)
    {
        _run.World.Files.Finish();
        File.WriteAllText(Path.Combine(_run.World.Files.Data, "device", file + ".json"), text);
    }

    public void Dispose() => _run.Dispose();

    internal sealed class Holder { public List<string> Journal = null!; }

    /// <summary>The three waves: at once, after the answer about consent, and after the first groups.</summary>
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
