using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Calls that come later, as routines of a component: they end with it, when its node is switched off, or through the
/// handle. Plain objects use <see cref="RoutineManager"/>. A null action only waits.
/// </summary>
public static partial class ComponentExt
{
    /// <summary>Less means "soon": the next frame, or for actions with arguments the end of this one. Below zero is "now".</summary>
    private const float MinDelay = 0.001f;

    /// <param name="delay">In seconds.</param>
    /// <param name="isRealTime">The time runs on while the game is slowed down or suspended.</param>
    public static Routine? InvokeAction(this Component behaviour, Action? action, float delay, bool isRealTime = false) =>
        behaviour.Start(RunAfter(delay, isRealTime, Wait.NextFrame, action));

    public static Routine? InvokeAction<T>(this Component behaviour, Action<T>? action, float delay, T arg, bool isRealtime = false) =>
        behaviour.Start(RunAfter(delay, isRealtime, Wait.EndOfFrame, () => action?.Invoke(arg)));

    public static Routine? InvokeAction<T1, T2>(this Component behaviour, Action<T1, T2>? action, T1 first, T2 second, float delay) =>
        behaviour.Start(RunAfter(delay, isRealTime: false, Wait.EndOfFrame, () => action?.Invoke(first, second)));

    public static Routine? InvokeAction<T1, T2, T3>(this Component behaviour, Action<T1, T2, T3>? action, T1 first, T2 second, T3 third, float delay) =>
        behaviour.Start(RunAfter(delay, isRealTime: false, Wait.EndOfFrame, () => action?.Invoke(first, second, third)));

    /// <summary>Counts ends of frames: 1 is the end of this one, and 0 calls at once.</summary>
    public static Routine? DelayFrames(this Component behaviour, Action? action, int frames) => behaviour.Start(RunAfterFrames(frames, action));

    public static Routine? DelayFrames<T>(this Component behaviour, Action<T>? action, T arg, int frames) =>
        behaviour.Start(RunAfterFrames(frames, () => action?.Invoke(arg)));

    private static IEnumerator<Wait> RunAfter(float delay, bool isRealTime, Wait shortestWait, Action? action)
    {
        if (MathF.Abs(delay) < MinDelay) yield return shortestWait;
        else if (delay > 0) yield return isRealTime ? Wait.RealSeconds(delay) : Wait.Seconds(delay);
        action?.Invoke();
    }

    private static IEnumerator<Wait> RunAfterFrames(int frames, Action? action)
    {
        for (var i = 0; i < frames; i++) yield return Wait.EndOfFrame;
        action?.Invoke();
    }

    /// <summary>Copies the node with all below it to the same place, and answers the same component of the copy.</summary>
    public static T GetInstanceSameParent<T>(this T obj, bool activate) where T : Component
    {
        var copy = obj.Copy(obj.Node.Parent);
        if (activate) copy.Node.Active = true;
        return copy;
    }

    /// <summary>Ends the node on which the component sits, with everything below it.</summary>
    public static void DestroyWithObject(this Component? component) => component?.Node.Destroy();

    public static void Destroy(Component? component) => component?.Destroy();
}
