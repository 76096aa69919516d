using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>
/// Provides all times for the game. They do not change within a frame, except for the date and time of day. Tests call
/// <see cref="SetFixedStep"/> to control the clock.
/// </summary>
public sealed class Clock
{
    /// <summary>Maximum time for one frame. After a long pause the game continues where it was.</summary>
    private const float MaxStep = 1 / 3f;

    /// <summary>Minimum time for one frame. Greater than 0, because some code divides by it.</summary>
    private const float MinStep = 1 / 10_000f;

    /// <summary>Earliest date that can be right, because this engine did not exist before.</summary>
    private static readonly DateTime _earliestDate = new(2024, 1, 1);

    private readonly Stopwatch _watch = new();
    private TimeSpan _dateOffset;
    private DateTime? _fixedStart;
    private double? _fixedStep;

    /// <summary>Seconds of game time.</summary>
    public double Now { get; private set; }
    public float Delta { get; private set; }
    public float Speed { get; set; } = 1;

    /// <summary>Seconds since the first frame, whatever the game's speed.</summary>
    public double RealNow { get; private set; }

    /// <summary>Seconds since the last frame. Never 0, and at most a third of a second.</summary>
    public float RealDelta { get; private set; } = 1 / 60f;

    public int Frame { get; private set; }

    /// <summary>Current date and time in UTC. It can be set, and continues from there.</summary>
    public DateTime Utc
    {
        get => SystemUtc + _dateOffset;
        set => _dateOffset = DateTime.SpecifyKind(value, DateTimeKind.Utc) - SystemUtc;
    }

    /// <summary>Current date and time at the player's location. It can be set, and continues from there.</summary>
    public DateTime Local
    {
        get => TimeZoneInfo.ConvertTimeFromUtc(Utc, Zone);
        set => Utc = TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(value, DateTimeKind.Unspecified), Zone);
    }

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>
    /// Whether the computer's date can be right. After an empty battery, for example, it is many years behind. Until it
    /// is corrected, do not save a date that is never updated later.
    /// </summary>
    public bool IsSet => IsPlausible(Utc);

    /// <summary>
    /// Returns whether a date can be right. Dates from before this engine existed come from a wrong clock.
    /// </summary>
    public static bool IsPlausible(DateTime time) => time >= _earliestDate;

    /// <summary>Updates the time zone, because the player may travel while the game stays open.</summary>
    internal void UpdateZone()
    {
        if (_fixedStep is not null)
            return;
        TimeZoneInfo.ClearCachedData();
        Zone = TimeZoneInfo.Local;
    }

#pragma warning disable RS0030     // the only source of the game's time
    private DateTime SystemUtc => _fixedStart is { } start ? start + TimeSpan.FromSeconds(RealNow) : DateTime.UtcNow;
#pragma warning restore RS0030

    /// <summary>Makes each frame last this many seconds. No time passes between frames.</summary>
    public void SetFixedStep(double seconds)
    {
        _fixedStart ??= SystemUtc - TimeSpan.FromSeconds(RealNow);
        _fixedStep = seconds;
    }

    public void Advance()
    {
        var now = _fixedStep is { } step ? RealNow + step : _watch.Elapsed.TotalSeconds;
        _watch.Start();
        RealDelta = Frame == 0 && _fixedStep is null ? 1 / 60f : (float)Math.Clamp(now - RealNow, MinStep, MaxStep);
        RealNow = now;
        Delta = RealDelta * Speed;
        Now += Delta;
        Frame++;
    }
}
