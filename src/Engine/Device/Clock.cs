using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>
/// Every time the game asks for. It stands still within a frame, except for the date and time of day.
/// A test calls <see cref="StepBy"/> and then owns all of it.
/// </summary>
public sealed class Clock
{
    /// <summary>After a long pause the game goes on where it was, not where it would be by now.</summary>
    private const float MaxStep = 1 / 3f;
    /// <summary>Some code divides by the step.</summary>
    private const float MinStep = 1 / 10_000f;
    /// <summary>No game was made with this engine before.</summary>
    private static readonly DateTime _earliestDate = new(2024, 1, 1);

    private readonly Stopwatch _watch = new();
    private TimeSpan _dateOffset;
    private DateTime? _fixedStart;
    private double? _fixedStep;

    /// <summary>Seconds of game time.</summary>
    public double Now { get; private set; }
    public float Delta { get; private set; }
    public float Speed { get; set; } = 1;

    /// <summary>Seconds since the first frame, at any game speed.</summary>
    public double RealNow { get; private set; }
    /// <summary>Never 0, and at most a third of a second.</summary>
    public float RealDelta { get; private set; } = 1 / 60f;

    public int Frame { get; private set; }

    /// <summary>Can be set, and runs on from there.</summary>
    public DateTime Utc
    {
        get => SystemUtc + _dateOffset;
        set => _dateOffset = DateTime.SpecifyKind(value, DateTimeKind.Utc) - SystemUtc;
    }

    /// <summary>Can be set, and runs on from there.</summary>
    public DateTime Local
    {
        get => TimeZoneInfo.ConvertTimeFromUtc(Utc, Zone);
        set => Utc = TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(value, DateTimeKind.Unspecified), Zone);
    }

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>False while the computer has no idea of the date, as after an empty battery. What is kept for ever waits until it has.</summary>
    public bool IsSet => IsPlausible(Utc);

    /// <summary>Whether a clock that somebody had set can have said this.</summary>
    public static bool IsPlausible(DateTime time) => time >= _earliestDate;

    /// <summary>A game that stays open for weeks may travel.</summary>
    internal void UpdateZone()
    {
        if (_fixedStep is not null) return;
        TimeZoneInfo.ClearCachedData();
        Zone = TimeZoneInfo.Local;
    }

#pragma warning disable RS0030     // the one place where the game's time comes from
    private DateTime SystemUtc => _fixedStart is { } start ? start + TimeSpan.FromSeconds(RealNow) : DateTime.UtcNow;
#pragma warning restore RS0030

    /// <summary>From now on every frame takes this many seconds, and no time passes between frames.</summary>
    public void StepBy(double seconds)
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
