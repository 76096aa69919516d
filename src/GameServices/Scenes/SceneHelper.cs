using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.GameServices;

/// <summary>
/// Scenes of the app. A value's name is the name of the scene's template, and its number is the scene's place in
/// <c>templates/scenes/scenes.txt</c>.
/// </summary>
public enum ProjectScenes
{
    Gdpr = 0,
    Bootstrap = 1,
    Menu = 2,
    Game = 3,
}

/// <summary>Changes the scene. The old scene runs without its windows until the new one is loaded.</summary>
public static class SceneHelper
{
    private sealed class State
    {
        public ProjectScenes Current;
        public ProjectScenes Previous;
        public Action? RequestCallback;
        public Action<ProjectScenes>? Leaving;
        public Action<ProjectScenes>? Loaded;
        public bool IsLoading;
        public bool IsInitialized;
    }

    public static ProjectScenes CurrentScene => Now.Current;
    public static ProjectScenes PreviousScene => Now.Previous;

    /// <summary>True from a request until the next scene is loaded.</summary>
    public static bool IsSceneLoading => Now.IsLoading;

    public static event Action<ProjectScenes>? OnSceneLoadedEvent
    {
        add => Now.Loaded += value;
        remove => Now.Loaded -= value;
    }

    /// <summary>
    /// Raised with the next scene while the old one is still visible. Its windows are closed after that.
    /// </summary>
    public static event Action<ProjectScenes>? OnSceneLeavingEvent
    {
        add => Now.Leaving += value;
        remove => Now.Leaving -= value;
    }

    private static State Now
    {
        get
        {
            var state = World.Current.Shared<State>();
            if (state.IsInitialized)
                return state;
            state.IsInitialized = true;
            state.Current = GetScene(World.Current.Scenes.Current);
            World.Current.Scenes.Loaded += OnLoaded;
            return state;
        }
    }

    /// <param name="scene">Of several requests in one frame, the last one counts.</param>
    /// <param name="onComplete">Called once, when the scene is loaded.</param>
    public static void LoadScene(ProjectScenes scene, Action? onComplete = null)
    {
        var state = Now;
        state.RequestCallback = onComplete;
        if (!state.IsLoading)
        {
            World.Current.Log.Notify(state.Leaving, listener => listener(scene));
            if (ProjectContext.TryGetInstance<DisposableSceneContext>(out var context))
                context.Dispose();
            if (ProjectContext.TryGetInstance<WindowsManager>(out var windows))
                windows.Unload();
        }
        state.IsLoading = true;
        World.Current.Scenes.Load((int)scene);
    }

    /// <summary>Same as <see cref="LoadScene"/>, because every scene is loaded in the next frame.</summary>
    public static void LoadSceneAsync(ProjectScenes scene, Action? onComplete = null) => LoadScene(scene, onComplete);

    /// <summary>Returns the scene with this name, or Gdpr for an unknown name.</summary>
    public static ProjectScenes GetScene(string name) =>
        Enum.TryParse<ProjectScenes>(name, out var scene) && Enum.IsDefined(scene) ? scene : ProjectScenes.Gdpr;

    /// <summary>
    /// Whether the scene has a window. Without one, its creation has failed, and the player could not leave it.
    /// </summary>
    private static bool HasWindow =>
        ProjectContext.TryGetInstance<WindowsManager>(out var windows) && windows.GetTop() is not null;

    private static void OnLoaded(string name)
    {
        var state = Now;
        state.IsLoading = false;
        state.Previous = state.Current;
        state.Current = GetScene(name);
        var onLoaded = state.RequestCallback;
        state.RequestCallback = null;
        // An exception in one listener must not stop the others, because the fade waits for this event too.
        World.Current.Log.Notify(onLoaded, static listener => listener());
        World.Current.Log.Notify(state.Loaded, listener => listener(state.Current));
        if (state.Current == ProjectScenes.Game && !HasWindow)
            LoadScene(ProjectScenes.Menu);
    }
}
