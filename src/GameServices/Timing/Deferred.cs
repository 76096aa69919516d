using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Runs actions later. Without a host component, they also run after a change of scenes.</summary>
public static class Deferred
{
    private sealed class Shared
    {
        public Component? Owner;
    }

    public static void SetOwner(Component owner) => World.Current.Shared<Shared>().Owner = owner;

    public static void DoNextFrame(Action? action, Component? host = null) => Start(WaitAndCall(1, action), host);

    /// <summary>Runs the action after this number of frames, or at once if it is 0.</summary>
    public static void DoInFrames(int count, Action? action, Component? host = null) =>
        Start(WaitAndCall(count, action), host);

    public static Routine? WaitFrames(int count, Action? action, Component? host = null) =>
        Start(WaitAndCall(count, action), host);

    public static void DoInSeconds(float seconds, Action? callback, Component? host = null)
    {
        if (seconds == 0)
            callback?.Invoke();
        else
            Start(Steps(), host);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            callback?.Invoke();
        }
    }

    /// <summary>Checks the condition at once, and then in every frame.</summary>
    public static void WaitFor(Func<bool> condition, Action? callback, Component? host = null)
    {
        Start(Steps(), host);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(condition);
            callback?.Invoke();
        }
    }

    public static Routine? StartRoutine(IEnumerator<Wait> routine) => Start(routine, null);

    private static IEnumerator<Wait> WaitAndCall(int frames, Action? action)
    {
        for (var i = 0; i < frames; i++)
            yield return Wait.NextFrame;
        action?.Invoke();
    }

    private static Routine? Start(IEnumerator<Wait> steps, Component? host) =>
        (host.AliveOrNull() ?? World.Current.Shared<Shared>().Owner.AliveOrNull()) is { } owner
            ? owner.Start(steps)
            : World.Current.Start(steps);
}
