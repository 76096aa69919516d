/*
 * Tests ProjectContext and SceneContext as components of the node tree. The first GetInstance call
 * brings up the project, scenes register when their node becomes active, and destroying a node
 * unloads what its context holds. The nested classes supply the content: a string bound in both
 * contexts to show precedence, a counter for container fillings, and one service that refuses to
 * unload.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Registry;

public sealed class ProjectContextTests : WorldTest
{
    [Fact]
    public void The_project_context_is_created_from_its_template_when_a_service_is_first_requested()
    {
        Assert.False(ProjectContext.TryGetInstance<string>(out _));
        Assert.False(ProjectContext.IsProjectContext);
        // This request creates the project context, which the failed TryGetInstance before it
        // didn't do.
        Assert.Equal("of the project", ProjectContext.GetInstance<string>());
        Assert.True(ProjectContext.IsProjectContext);

        // An empty build step keeps the next scene bare, so the string found afterwards can only
        // come from the surviving project.
        World.Scenes.Build = (_, _) => { };
        World.Scenes.Load("next");
        Frame();
        Assert.Equal("of the project", ProjectContext.GetInstance<string>());
        Assert.Equal(1, World.First<TestProject>()!.Fillings);
        Assert.Empty(Logged);
    }

    [Fact]
    public void Project_services_take_precedence_over_an_earlier_scene_and_a_second_project_removes_itself()
    {
        new Node("scene").Add<TestScene>();
        // The scene bound its own string earlier, but the project is asked first. What the project
        // lacks, such as SceneService, is then taken from the scene.
        Assert.Equal("of the project", ProjectContext.GetInstance<string>());
        Assert.NotNull(ProjectContext.GetInstance<SceneService>());

        var second = new Node("second project").Add<TestProject>();
        // The duplicate is gone directly after Add, and its container was never filled.
        Assert.False(second.Alive);
        Assert.Equal(0, second.Fillings);
    }

    [Fact]
    public void The_services_of_a_scene_are_removed_with_it_even_if_one_fails_to_unload()
    {
        var node = new Node("scene");
        var context = node.Add<TestScene>();
        // Fetched before the node is destroyed, because afterwards the registry no longer returns
        // it and IsUnloaded couldn't be checked.
        var service = ProjectContext.Service<SceneService>();
        node.Destroy();
        Assert.Contains("will not go", Assert.Single(Logged).Text);
        // SceneService comes after the failing service in binding order, so this shows that
        // unloading carries on past an exception.
        Assert.True(service.IsUnloaded);
        Assert.False(ProjectContext.IsContextRegistered(context.InternalContext));
        Assert.Null(ProjectContext.GetInstance<SceneService>());
    }

    [Fact]
    public void A_component_context_returns_only_its_own_services_and_only_after_its_start()
    {
        // Created inactive, the component exists but its container is still empty, and a request
        // throws instead of returning null.
        var sleeping = new Node("sleeping") { Active = false }.Add<TestScene>();
        Assert.Equal(
            nameof(TestScene),
            Assert.Throws<ENotInitializedException>(() => sleeping.GetInstanceOfType(typeof(string))).Message
        );
        sleeping.Node.Active = true;
        // The component answers from its own container only, so it gives the scene's string
        // without consulting the project.
        Assert.Equal("of the scene", sleeping.GetInstanceOfType(typeof(string)));
        Assert.Throws<EMultipleContextException>(() => ProjectContext.RegisterContext(sleeping.InternalContext));
    }

    [Fact]
    public void Services_that_depend_on_each_other_are_logged_after_fifteen_seconds()
    {
        var context = new Node("scene").Add<TestScene>();
        context.Bind(new Hen());
        context.Bind(new Egg());
        // The first 14 must pass in silence; the two after it cross the limit and bring exactly
        // one message.
        Frame(14);
        Assert.Empty(Logged);
        Frame(2);
        Assert.EndsWith("Hen, Egg", Assert.Single(Logged).Text);
    }

    /// <summary>
    /// Together with the attribute on Egg this closes a circle, so both services stay unstarted for
    /// good.
    /// </summary>
    [Dependency(typeof(Egg))]
    private sealed class Hen : EInitializeBase
    {
        protected override void OnInitialize() => SetInitialized();
    }

    [Dependency(typeof(Hen))]
    private sealed class Egg : EInitializeBase
    {
        protected override void OnInitialize() => SetInitialized();
    }

    private sealed class TestProject : ProjectContext
    {
        /// <summary>
        /// Counts the runs of InitContainer: 1 for the project in use, 0 for a rejected duplicate.
        /// </summary>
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
        /// <summary>
        /// Stays false because Unload throws before anything could be marked as done.
        /// </summary>
        public bool IsUnloaded => false;

        public void Unload() => throw new NotSupportedException("will not go");
    }
}
