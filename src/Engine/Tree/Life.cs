using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Engine;

/// <summary>An object that can be destroyed while others still refer to it.</summary>
public interface IDestroyable
{
    bool Alive { get; }
}

/// <summary>
/// Tests whether an object has been destroyed, through a reference of any type. A destroyed object is not null in C#.
/// </summary>
public static class Life
{
    /// <summary>
    /// Returns false for null and for destroyed objects. Objects that cannot be destroyed are always alive.
    /// </summary>
    public static bool IsAlive([NotNullWhen(true)] this object? thing) =>
        thing is IDestroyable mortal ? mortal.Alive : thing is not null;

    /// <summary>
    /// Returns null for a destroyed object, so that calls can be written as <c>window.AliveOrNull()?.Close()</c>.
    /// </summary>
    public static T? AliveOrNull<T>(this T? thing)
        where T : class => thing.IsAlive() ? thing : null;
}
