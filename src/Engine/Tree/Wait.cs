namespace KivoChess.Engine;

/// <summary>Tells a routine when to run its next step.</summary>
public readonly struct Wait
{
    internal enum Kinds : byte
    {
        NextFrame,
        EndOfFrame,
        Game,
        Real,
        Until,
        For,
    }

    private Wait(Kinds kind, double seconds = 0, object? waitsFor = null)
    {
        Kind = kind;
        Length = seconds;
        WaitsFor = waitsFor;
    }

    internal Kinds Kind { get; }
    internal double Length { get; }
    internal object? WaitsFor { get; }

    public static Wait NextFrame => default;

    /// <summary>Waits until this frame has been drawn. If it has already been drawn, waits for the next one.</summary>
    public static Wait EndOfFrame => new(Kinds.EndOfFrame);

    /// <summary>Waits for a time of the game clock. Always ends in a later frame, however short the time is.</summary>
    public static Wait Seconds(double seconds) => new(Kinds.Game, seconds);

    /// <summary>
    /// Waits for a time of the real clock, which continues while the game is slowed down or suspended.
    /// </summary>
    public static Wait RealSeconds(double seconds) => new(Kinds.Real, seconds);

    /// <summary>
    /// Waits until the test returns true. Continues at once if it already does, otherwise the test runs once in each
    /// frame.
    /// </summary>
    public static Wait Until(Func<bool> test) => new(Kinds.Until, waitsFor: test);

    /// <summary>Waits until another routine has ended for any reason. Null counts as ended.</summary>
    public static Wait For(Routine? routine) => new(Kinds.For, waitsFor: routine);
}
