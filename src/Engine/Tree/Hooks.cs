namespace KivoChess.Engine;

/// <summary>Called once in each frame, before routines and tweens.</summary>
public interface IFrameHook
{
    void OnFrame();
}

/// <summary>Called once in each frame, after all frame hooks, routines and tweens.</summary>
public interface ILateFrameHook
{
    void OnLateFrame();
}

/// <summary>Called during layout when the size of the box has changed since the last call.</summary>
public interface ISizeHook
{
    void OnSizeChanged();
}

/// <summary>Called when the window gains or loses the focus, and when the game is about to end.</summary>
public interface IAppHook
{
    void OnFocus(bool focused);
    void OnQuit();
}

[Flags]
internal enum HookKinds
{
    None = 0,
    Start = 1,
    Frame = 2,
    LateFrame = 4,
    App = 8,
    Size = 16,
}

/// <summary>Lists the components that implement each hook, so that all other components cost no time.</summary>
internal sealed class Hooks(World world)
{
    private readonly List<Component> _starting = [];
    private readonly List<Component> _frame = [];
    private readonly List<Component> _lateFrame = [];
    private readonly List<Component> _app = [];

    public void Add(Component component)
    {
        if (!component.Started)
            AddTo(component, HookKinds.Start, _starting);
        if (component is IFrameHook)
            AddTo(component, HookKinds.Frame, _frame);
        if (component is ILateFrameHook)
            AddTo(component, HookKinds.LateFrame, _lateFrame);
        if (component is IAppHook)
            AddTo(component, HookKinds.App, _app);
        if (component is ISizeHook && component.Node is Box box && (component.HookLists & HookKinds.Size) == 0)
        {
            component.HookLists |= HookKinds.Size;
            world.Layout.AddSizeHook(component, box);
        }
    }

    private static void AddTo(Component component, HookKinds kind, List<Component> list)
    {
        if ((component.HookLists & kind) != 0)
            return;
        component.HookLists |= kind;
        list.Add(component);
    }

    /// <summary>
    /// Starts the components that have become active, including those that become active during this call. Nothing is
    /// drawn before it has started.
    /// </summary>
    public void StartNewComponents()
    {
        for (var i = 0; i < _starting.Count; i++)
        {
            _starting[i].HookLists &= ~HookKinds.Start;
            if (_starting[i].On)
                _starting[i].StartNow();
        }
        _starting.Clear();
    }

    public void RunFrame() => Run(_frame, HookKinds.Frame, static component => ((IFrameHook)component).OnFrame());

    public void RunLateFrame() =>
        Run(_lateFrame, HookKinds.LateFrame, static component => ((ILateFrameHook)component).OnLateFrame());

    public void Quit() => Run(_app, HookKinds.App, static component => ((IAppHook)component).OnQuit());

    public void Focus(bool focused)
    {
        if (focused)
            Run(_app, HookKinds.App, static component => ((IAppHook)component).OnFocus(true));
        else
            Run(_app, HookKinds.App, static component => ((IAppHook)component).OnFocus(false));
    }

    /// <summary>
    /// Removes destroyed components from the list of <see cref="IAppHook"/>, whose methods are rarely called. The other
    /// lists are cleaned in each frame.
    /// </summary>
    public void RemoveDestroyed() => _app.RemoveAll(static component => !component.Alive);

    /// <summary>
    /// Calls the components that are in the list at the start, and removes those that are no longer active.
    /// </summary>
    private void Run(List<Component> list, HookKinds kind, Action<Component> call)
    {
        var count = list.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var component = list[i];
            if (component.On && (component.Started || kind == HookKinds.App))
            {
                try
                {
                    call(component);
                }
                catch (Exception problem)
                {
                    world.Log.Error(problem, component);
                }
            }
            if (component.On)
                list[kept++] = component;
            else
                component.HookLists &= ~kind;
        }
        list.RemoveRange(kept, count - kept);
    }
}
