using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Engine;

/// <summary>A thing that can be destroyed while others still hold references to it.</summary>
public interface IDestroyable
{
    bool Alive { get; }
}

/// <summary>C# has no null for "destroyed"; these two tests take its place and work through any reference.</summary>
public static class Life
{
    /// <summary>False for null and for destroyed objects; things that cannot be destroyed are always alive.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? thing) =>
        thing is IDestroyable mortal ? mortal.Alive : thing is not null;

    /// <summary>For calls in passing: <c>window.OrNull()?.Close()</c>.</summary>
    public static T? OrNull<T>(this T? thing) where T : class => thing.IsAlive() ? thing : null;
}
