using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>The game's date and time of day for others than the game. Callable from any thread.</summary>
public sealed class GameTime(Clock clock) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => clock.Zone;
    public override DateTimeOffset GetUtcNow() => clock.Utc;
}
