using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// A value of a node or component that tweens can move. Every one of them fits into four floats, so one class of tween serves all.
/// Wrapping ones are angles, which take the shorter way round.
/// </summary>
internal sealed record Property(Func<object, Vector4> Read, Action<object, Vector4> Write, bool TakesShortWay = false)
{
    /// <summary>The target is the setter itself.</summary>
    public static readonly Property Setter = new(_ => default, (set, value) => ((Action<float>)set)(value.X));

    public static Property Of<T>(Func<T, Vector4> read, Action<T, Vector4> write, bool takesShortWay = false) where T : class =>
        new(target => read((T)target), (target, value) => write((T)target, value), takesShortWay);

    public static Property Of<T>(Func<T, float> read, Action<T, float> write, bool takesShortWay = false) where T : class =>
        new(target => new(read((T)target)), (target, value) => write((T)target, value.X), takesShortWay);
}
