using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Runs actions later, as routines of a component. A routine ends when the component is destroyed, when its node is
/// switched off, or when the caller stops it. Objects that are no components use <see cref="RoutineManager"/>.
/// </summary>
public static partial class ComponentExt
{
    /// <summary>
    /// Shorter delays, in seconds, only wait for the next frame, or for the end of this one if the action has
    /// arguments. Negative delays do not wait.
    /// </summary>
    private const float MinDelay = 0.001f;

    /// <param name="delay">Delay in seconds.</param>
    /// <param name="isRealTime">Whether the delay continues while the game is slowed down or suspended.</param>
    public static Routine? InvokeAction(
        this Component behaviour,
        Action? action,
        float delay,
        bool isRealTime = false
    ) => behaviour.Start(RunAfter(delay, isRealTime, Wait.NextFrame, action));

    public static Routine? InvokeAction<T>(
        this Component behaviour,
        Action<T>? action,
        float delay,
        T arg,
        bool isRealtime = false
    ) => behaviour.Start(RunAfter(delay, isRealtime, Wait.EndOfFrame, () => action?.Invoke(arg)));

    public static Routine? InvokeAction<T1, T2>(
        this Component behaviour,
        Action<T1, T2>? action,
        T1 first,
        T2 second,
        float delay
    ) => behaviour.Start(RunAfter(delay, isRealTime: false, Wait.EndOfFrame, () => action?.Invoke(first, second)));

    public static Routine? InvokeAction<T1, T2, T3>(
        this Component behaviour,
        Action<T1, T2, T3>? action,
        T1 first,
        T2 second,
        T3 third,
        float delay
    ) =>
        behaviour.Start(
            RunAfter(delay, isRealTime: false, Wait.EndOfFrame, () => action?.Invoke(first, second, third))
        );

    /// <summary>
    /// Runs an action at the end of a frame: 1 is this frame, 2 the next one. Runs it immediately for 0.
    /// </summary>
    public static Routine? DelayFrames(this Component behaviour, Action? action, int frames) =>
        behaviour.Start(RunAfterFrames(frames, action));

    public static Routine? DelayFrames<T>(this Component behaviour, Action<T>? action, T arg, int frames) =>
        behaviour.Start(RunAfterFrames(frames, () => action?.Invoke(arg)));

    private static IEnumerator<Wait> RunAfter(float delay, bool isRealTime, Wait shortestWait, Action? action)
    {
        if (MathF.Abs(delay) < MinDelay)
            yield return shortestWait;
        else if (delay > 0)
            yield return isRealTime ? Wait.RealSeconds(delay) : Wait.Seconds(delay);
        action?.Invoke();
    }

    private static IEnumerator<Wait> RunAfterFrames(int frames, Action? action)
    {
        for (var i = 0; i < frames; i++)
            yield return Wait.EndOfFrame;
        action?.Invoke();
    }

    /// <summary>
    /// Copies the component's node with its children under the same parent, and returns the component of the copy.
    /// </summary>
    public static T GetInstanceSameParent<T>(this T obj, bool activate)
        where T : Component
    {
        var copy = obj.Copy(obj.Node.Parent);
        if (activate)
            copy.Node.Active = true;
        return copy;
    }

    /// <summary>Destroys the component's node with all its children.</summary>
    public static void DestroyWithObject(this Component? component) => component?.Node.Destroy();

    public static void Destroy(Component? component) => component?.Destroy();
}
