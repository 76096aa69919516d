/*
 * Drives two contexts, one standing for the project and one for a scene, through binding,
 * initializing, registering and unloading. Small services write their type name to a shared log
 * when they start and again when they unload, so comparing the log proves the order. A service
 * starts once its context is initialized and its dependencies, from any registered context, have
 * started.
 */
namespace KivoChess.Core.Tests.Registry;

/// <summary>Checks the order in which services start, on which the app relies.</summary>
public sealed class ContextBaseTests : WorldTest
{
    private readonly List<string> _log = [];
    private readonly ContextBase _project = new();
    private readonly ContextBase _scene = new();

    /// <summary>
    /// The project context is registered for every test; the scene context stays unknown to the
    /// global one until a test registers it.
    /// </summary>
    public ContextBaseTests() => ProjectContext.Global.RegisterContext(_project);

    [Fact]
    public void Services_start_in_the_order_of_binding_but_after_their_dependencies()
    {
        // Bound in reverse of their needs: NeedsBoth waits for NeedsApp, which waits for App.
        // Plain depends on nothing but was bound last, so it starts last.
        _project.Bind(new NeedsBoth(_log));
        _project.Bind(new NeedsApp(_log));
        _project.Bind(new App(_log));
        _project.Bind(new Plain(_log));
        Assert.Empty(_log);
        _project.Initialize();
        Assert.Equal(["App", "NeedsApp", "NeedsBoth", "Plain"], _log);
    }

    [Fact]
    public void Services_in_any_context_wait_until_a_slow_dependency_has_started()
    {
        _project.Bind(new NeedsApp(_log));
        _project.Initialize();
        ProjectContext.Global.RegisterContext(_scene);
        _scene.Initialize();
        var app = new App(_log) { IsSlow = true };
        // The scene is already initialized, so binding starts App at once. Being slow, it has
        // logged its name but doesn't yet count as started.
        _scene.Bind(app);
        Assert.Equal(["App"], _log);
        Assert.Single(_project.GetUnstarted());
        // Finishing App starts the waiting service of the other context within this same call.
        app.Finish();
        Assert.Equal(["App", "NeedsApp"], _log);
        Assert.Empty(_project.GetUnstarted());
    }

    [Fact]
    public void A_service_that_waits_when_its_context_ends_never_starts()
    {
        _project.Initialize();
        ProjectContext.Global.RegisterContext(_scene);
        _scene.Bind(new NeedsApp(_log));
        _scene.Initialize();
        _scene.Unload();
        _project.Bind(new App(_log));
        // The waiting service is unloaded although it never started, and the later App no longer
        // wakes it.
        Assert.Equal(["NeedsApp unloaded", "App"], _log);
    }

    [Fact]
    public void An_object_bound_under_two_types_starts_and_unloads_once_and_no_type_is_bound_twice()
    {
        var plain = new Plain(_log);
        _project.BindWithImplementation<Service>(plain);
        _project.Initialize();
        Assert.Same(plain, _project.GetInstanceOfType(typeof(Plain)));
        Assert.Same(plain, ProjectContext.Global.GetInstanceOfType(typeof(Service)));
        // Lookup goes by the types given at binding, and IEInitialize wasn't one of them.
        Assert.Null(ProjectContext.Global.GetInstanceOfType(typeof(IEInitialize)));
        Assert.Throws<EMultipleInstanceException>(() => _project.Bind(new Plain(_log)));
        Assert.Throws<EMultipleInstanceException>(() => _project.BindLazy<Service>(() => plain));
        _project.Unload();
        Assert.Equal(["Plain", "Plain unloaded"], _log);
        Assert.Null(_project.GetInstanceOfType(typeof(Plain)));
        _project.Bind(new App(_log));
        // The log still holds just the two entries for Plain: after Unload, a newly bound service
        // isn't started.
        Assert.Equal(2, _log.Count);
    }

    [Fact]
    public void A_callback_runs_once_when_the_service_is_bound_and_started()
    {
        _project.Initialize();
        // App and Plain are bound under their own types, so a callback for their base class never
        // runs.
        ProjectContext.Global.AddCallback<Service>(_ => _log.Add("wrong key"));
        ProjectContext.Global.AddCallback<App>(_ => _log.Add("bound"), onlyBind: true);
        ProjectContext.Global.AddCallback<App>(_ => _log.Add("started"));
        ProjectContext.Global.AddCallback<App>(_ => _log.Add("stopped")).Stop();
        // Waits until both services have started. Plain starts at once, so finishing App is what
        // releases it, after "started".
        ProjectContext.Global.AddCustomCallback((App _, Plain _) => _log.Add("both"));
        var app = new App(_log) { IsSlow = true };
        _project.Bind(app);
        _project.Bind(new Plain(_log));
        app.Finish();
        // App has already started, so the callback runs inside this call.
        ProjectContext.Global.AddCallback<App>(_ => _log.Add("at once"));
        Assert.Equal(["bound", "App", "Plain", "started", "both", "at once"], _log);
    }

    [Fact]
    public void Registering_a_context_runs_the_callbacks_that_wait_for_its_services()
    {
        _scene.Bind(new Plain(_log));
        // Being found is enough for onlyBind. The scene is never initialized, which is why "Plain"
        // is missing from the log.
        ProjectContext.Global.AddCallback<Plain>(_ => _log.Add("found"), onlyBind: true);
        ProjectContext.Global.RegisterContext(_scene);
        Assert.Equal(["found"], _log);
        Assert.Throws<EMultipleContextException>(() => ProjectContext.Global.RegisterContext(_scene));
    }

    [Fact]
    public void Objects_are_created_when_requested_or_when_their_arguments_are_bound()
    {
        _project.Initialize();
        _project.Bind(typeof(Composed), []).As<IDisposable>();
        // Composed needs a Plain for its constructor and none is bound yet, so the request gives
        // null instead of throwing.
        Assert.Null(_project.GetInstanceOfType(typeof(Composed)));
        _project.BindLazy(() => new Plain(_log));
        Assert.IsType<Composed>(_project.GetInstanceOfType(typeof(IDisposable)));
        // Plain is created from its factory and started just once on the way to Composed.
        Assert.Equal(["Plain"], _log);
    }

    private abstract class Service(List<string> log) : EInitializeBase, IEUnload
    {
        public bool IsSlow;
        public bool IsUnloaded { get; private set; }

        public void Finish() => SetInitialized();

        protected override void OnInitialize()
        {
            log.Add(GetType().Name);
            // A slow service leaves its start open until the test calls Finish, which holds back
            // whatever depends on it.
            if (!IsSlow)
                SetInitialized();
        }

        public virtual void Unload()
        {
            IsUnloaded = true;
            log.Add($"{GetType().Name} unloaded");
        }
    }

    private sealed class Plain(List<string> log) : Service(log);

    private sealed class App(List<string> log) : Service(log);

    [Dependency(typeof(App))]
    private class NeedsApp(List<string> log) : Service(log);

    [Dependency(typeof(NeedsApp))]
    private sealed class NeedsBoth(List<string> log) : NeedsApp(log);

    private sealed class Composed : IDisposable
    {
        private readonly Plain _part;

        public Composed(Plain part) => _part = part;

        public void Dispose() => _part.Unload();
    }
}
