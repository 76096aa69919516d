using System.Diagnostics.CodeAnalysis;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// The context of the whole application and the way to every service. It outlives scenes; if none is there when a service
/// is first asked for, it is made from the template "ProjectContext".
/// </summary>
public abstract class ProjectContext : ComponentContextBase
{
    private const string TemplateName = "ProjectContext";

    /// <summary>What belongs to the run, not to the one object.</summary>
    private sealed class SharedState
    {
        public readonly GlobalContext Global = new();
        public bool IsInitialized;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();

    internal static GlobalContext Global => Current.Global;

    /// <summary>True when a project context has been set up.</summary>
    public static bool IsProjectContext => Current.IsInitialized && Global.ContextCount > 0;

    public static T? GetInstance<T>() where T : class => (T?)GetInstance(typeof(T));

    /// <summary>A service that whoever asks cannot do without.</summary>
    public static T Service<T>() where T : class =>
        GetInstance<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name} yet");

    public static object? GetInstance(Type type)
    {
        InitializeStatic();
        return Global.GetInstanceOfType(type);
    }

    /// <summary>Unlike <see cref="GetInstance{T}"/>, never creates the project context.</summary>
    public static bool TryGetInstance<T>([NotNullWhen(true)] out T? obj) where T : class
    {
        var found = Global.TryGetInstanceOfType(typeof(T), out var any);
        obj = (T?)any;
        return found;
    }

    public static bool TryGetInstance(Type type, [NotNullWhen(true)] out object? obj) => Global.TryGetInstanceOfType(type, out obj);

    /// <summary>Calls back once, with the service, as soon as it is there and, unless <paramref name="onlyBind"/>, has started.</summary>
    public static IStoppable AddCallback<T>(Action<T> callback, bool onlyBind = false)
    {
        InitializeStatic();
        return Global.AddCallback(callback, onlyBind);
    }

    /// <summary>The same for a callback with several services as its parameters.</summary>
    public static IStoppable AddCustomCallback(Delegate callback, bool onlyBind = false) => Global.AddCustomCallback(callback, onlyBind);

    public static void RegisterContext(IContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        if (IsContextRegistered(context)) throw new EMultipleContextException(context.GetType());
        InitializeStatic();
        Global.RegisterContext(context);
    }

    public static bool UnregisterContext(IContext context) => Global.UnregisterContext(context);
    public static bool IsContextRegistered(IContext context) => Global.IsContextRegistered(context);
    public static IContext GetGlobalContext() => Global;

    protected override void OnCreated() => InitializeContext();

    /// <summary>Registered before it is filled, so that every service that is bound releases at once those who wait for it.</summary>
    public void InitializeContext()
    {
        if (Current.IsInitialized)
        {
            if (!IsContextRegistered(InternalContext)) Node.Destroy();
            return;
        }
        Current.IsInitialized = true;
        Global.RegisterContext(InternalContext);
        Initialize();
        Node.KeepAcrossScenes();
    }

    private static void InitializeStatic()
    {
        if (Current.IsInitialized) return;
        var context = World.Current.First<ProjectContext>() ?? World.Current.Assets.Load<ProjectContext>(TemplateName).Copy();
        context.InitializeContext();
    }
}
