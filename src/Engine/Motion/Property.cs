using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Reads and writes a value of a node or component that tweens can change. Each value fits into four floats, so one
/// tween class is enough. If <paramref name="TakesShortWay"/> is true, the value is an angle that turns in the shorter
/// direction.
/// </summary>
internal sealed record Property(Func<object, Vector4> Read, Action<object, Vector4> Write, bool TakesShortWay = false)
{
    /// <summary>Passes the value to a setter, which is the target itself.</summary>
    public static readonly Property ViaSetter = new(_ => default, (set, value) => ((Action<float>)set)(value.X));

    public static Property Of<T>(Func<T, Vector4> read, Action<T, Vector4> write, bool takesShortWay = false)
        where T : class => new(target => read((T)target), (target, value) => write((T)target, value), takesShortWay);

    public static Property Of<T>(Func<T, float> read, Action<T, float> write, bool takesShortWay = false)
        where T : class =>
        new(target => new(read((T)target)), (target, value) => write((T)target, value.X), takesShortWay);
}
