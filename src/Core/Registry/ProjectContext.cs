using System.Diagnostics.CodeAnalysis;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Context of the whole application, through which all services can be found. It is kept across scenes. If there is
/// none at the first request, it is created from the template "ProjectContext".
/// </summary>
public abstract class ProjectContext : ComponentContextBase
{
    private const string TemplateName = "ProjectContext";

    /// <summary>Data that all project contexts share.</summary>
    private sealed class SharedState
    {
        public readonly GlobalContext Global = new();
        public bool IsInitialized;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();

    internal static GlobalContext Global => Current.Global;

    /// <summary>Whether a project context has been set up.</summary>
    public static bool IsProjectContext => Current.IsInitialized && Global.ContextCount > 0;

    public static T? GetInstance<T>()
        where T : class => (T?)GetInstance(typeof(T));

    /// <summary>Returns a service, or throws if it does not exist.</summary>
    public static T Service<T>()
        where T : class => GetInstance<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} yet");

    public static object? GetInstance(Type type)
    {
        InitializeStatic();
        return Global.GetInstanceOfType(type);
    }

    /// <summary>Finds a service, but never creates the project context, unlike <see cref="GetInstance{T}"/>.</summary>
    public static bool TryGetInstance<T>([NotNullWhen(true)] out T? obj)
        where T : class
    {
        var found = Global.TryGetInstanceOfType(typeof(T), out var any);
        obj = (T?)any;
        return found;
    }

    public static bool TryGetInstance(Type type, [NotNullWhen(true)] out object? obj) =>
        Global.TryGetInstanceOfType(type, out obj);

    /// <summary>
    /// Calls back once with a service, as soon as it is bound and, unless <paramref name="onlyBind"/> is set, has
    /// started.
    /// </summary>
    public static IStoppable AddCallback<T>(Action<T> callback, bool onlyBind = false)
    {
        InitializeStatic();
        return Global.AddCallback(callback, onlyBind);
    }

    /// <summary>Calls back once with several services, one for each parameter of <paramref name="callback"/>.</summary>
    public static IStoppable AddCustomCallback(Delegate callback, bool onlyBind = false) =>
        Global.AddCustomCallback(callback, onlyBind);

    public static void RegisterContext(IContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        if (IsContextRegistered(context))
            throw new EMultipleContextException(context.GetType());
        InitializeStatic();
        Global.RegisterContext(context);
    }

    public static bool UnregisterContext(IContext context) => Global.UnregisterContext(context);

    public static bool IsContextRegistered(IContext context) => Global.IsContextRegistered(context);

    public static IContext GetGlobalContext() => Global;

    protected override void OnCreated() => InitializeContext();

    /// <summary>
    /// Registers the context before binding its services, so that waiting callbacks are called as soon as their service
    /// is bound.
    /// </summary>
    public void InitializeContext()
    {
        if (Current.IsInitialized)
        {
            if (!IsContextRegistered(InternalContext))
                Node.Destroy();
            return;
        }
        Current.IsInitialized = true;
        Global.RegisterContext(InternalContext);
        Initialize();
        Node.KeepAcrossScenes();
    }

    private static void InitializeStatic()
    {
        if (Current.IsInitialized)
            return;
        var context = World.Current.First<ProjectContext>()
            ?? World.Current.Assets.Load<ProjectContext>(TemplateName).Copy();
        context.InitializeContext();
    }
}
