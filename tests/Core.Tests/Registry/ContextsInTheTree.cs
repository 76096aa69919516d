/*
 * Checks contexts that live as components on nodes. TestProject and TestScene fill their
 * containers in InitContainer, and both bind a string, so the text that comes back tells which
 * context answered. Static calls on ProjectContext search the project and the registered scenes,
 * while a call on a component searches only its own container. Creating, activating and destroying
 * nodes drives the whole cycle.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Registry;

public sealed class ContextsInTheTree : WorldTest
{
    [Fact]
    public void The_project_context_comes_out_of_its_template_when_a_service_is_first_asked_for()
    {
        // TryGetInstance only looks and doesn't create the project context; GetInstance does. The
        // order of these assertions therefore matters.
        Assert.False(ProjectContext.TryGetInstance<string>(out _));
        Assert.False(ProjectContext.IsProjectContext);
        Assert.Equal("of the project", ProjectContext.GetInstance<string>());
        Assert.True(ProjectContext.IsProjectContext);

        World.Scenes.Build = (_, _) => { };
        World.Scenes.Load("next");
        Frame();
        Assert.Equal("of the project", ProjectContext.GetInstance<string>());
        // A count of one shows that the project survived the scene change and wasn't filled again.
        Assert.Equal(1, World.First<TestProject>()!.Fillings);
        Assert.Empty(Logged);
    }

    [Fact]
    public void The_project_comes_before_a_scene_that_woke_earlier_and_a_second_project_removes_itself()
    {
        new Node("scene").Add<TestScene>();
        // Both contexts bind a string, and the scene was there first, yet the project's answer
        // wins. SceneService exists only in the scene and is still found.
        Assert.Equal("of the project", ProjectContext.GetInstance<string>());
        Assert.NotNull(ProjectContext.GetInstance<SceneService>());

        var second = new Node("second project").Add<TestProject>();
        Assert.False(second.Alive);
        // The second project removes itself before InitContainer runs, so it binds nothing.
        Assert.Equal(0, second.Fillings);
    }

    [Fact]
    public void A_scene_takes_its_services_along_even_if_one_of_them_fails_to_unload()
    {
        var node = new Node("scene");
        var context = node.Add<TestScene>();
        var service = ProjectContext.Service<SceneService>();
        node.Destroy();
        // StubbornService is bound ahead of SceneService and throws on unloading. The exception is
        // logged and the remaining services are still unloaded.
        Assert.Contains("will not go", Assert.Single(Logged).Text);
        Assert.True(service.IsUnloaded);
        Assert.False(ProjectContext.IsContextRegistered(context.InternalContext));
        Assert.Null(ProjectContext.GetInstance<SceneService>());
    }

    [Fact]
    public void A_context_on_a_node_answers_for_itself_only_and_not_before_it_was_started()
    {
        var sleeping = new Node("sleeping") { Active = false }.Add<TestScene>();
        // On an inactive node the container hasn't been filled; the exception names the
        // component's type.
        Assert.Equal(nameof(TestScene), Assert.Throws<ENotInitializedException>(() => sleeping.GetInstanceOfType(typeof(string))).Message);
        sleeping.Node.Active = true;
        Assert.Equal("of the scene", sleeping.GetInstanceOfType(typeof(string)));
        // Activation has already registered the inner context, so registering it by hand is
        // refused.
        Assert.Throws<EMultipleContextException>(() => ProjectContext.RegisterContext(sleeping.InternalContext));
    }

    [Fact]
    public void Services_that_wait_for_each_other_are_named_after_a_while()
    {
        var context = new Node("scene").Add<TestScene>();
        context.Bind(new Hen());
        context.Bind(new Egg());
        Frame(14);
        // Nothing is logged at 14, but at 16 there is one message, naming the stuck services in
        // the order of binding.
        Assert.Empty(Logged);
        Frame(2);
        Assert.EndsWith("Hen, Egg", Assert.Single(Logged).Text);
    }

    /// <summary>
    /// Hen waits for Egg and Egg for Hen, so neither OnInitialize is ever reached.
    /// </summary>
    [Dependency(typeof(Egg))] private sealed class Hen : EInitializeBase { protected override void OnInitialize() => SetInitialized(); }
    [Dependency(typeof(Hen))] private sealed class Egg : EInitializeBase { protected override void OnInitialize() => SetInitialized(); }

    private sealed class TestProject : ProjectContext
    {
        public int Fillings { get; private set; }

        protected override void InitContainer()
        {
            Fillings++;
            Bind("of the project");
        }
    }

    private sealed class TestScene : SceneContext
    {
        protected override void InitContainer()
        {
            Bind("of the scene");
            Bind(new StubbornService());
            Bind(new SceneService());
        }
    }

    private sealed class SceneService : IEUnload
    {
        public bool IsUnloaded { get; private set; }
        public void Unload() => IsUnloaded = true;
    }

    private sealed class StubbornService : IEUnload
    {
        public bool IsUnloaded => false;
        public void Unload() => throw new NotSupportedException("will not go");
    }
}
