namespace KivoChess.Engine;

/// <summary>What a routine yields: the point at which it wants to go on.</summary>
public readonly struct Wait
{
    internal enum Kinds : byte { NextFrame, EndOfFrame, Game, Real, Until, For }

    private Wait(Kinds kind, double seconds = 0, object? waitsFor = null) => (Kind, Length, WaitsFor) = (kind, seconds, waitsFor);

    internal Kinds Kind { get; }
    internal double Length { get; }
    internal object? WaitsFor { get; }

    public static Wait NextFrame => default;

    /// <summary>After this frame has been drawn; begun there, after the next one.</summary>
    public static Wait EndOfFrame => new(Kinds.EndOfFrame);

    /// <summary>Ends in the first later frame whose game clock has got so far. Never in this one, however short the time is.</summary>
    public static Wait Seconds(double seconds) => new(Kinds.Game, seconds);

    /// <summary>By the real clock, which runs on while the game is slowed down or suspended.</summary>
    public static Wait RealSeconds(double seconds) => new(Kinds.Real, seconds);

    /// <summary>Tested at once, without giving up the frame when true, and then once a frame.</summary>
    public static Wait Until(Func<bool> test) => new(Kinds.Until, waitsFor: test);

    /// <summary>Until another routine has ended, in one way or another. One that never started (null) has.</summary>
    public static Wait For(Routine? routine) => new(Kinds.For, waitsFor: routine);
}
