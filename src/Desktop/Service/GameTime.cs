using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Gives other libraries the date and time of the game's clock. Can be used from any thread.</summary>
public sealed class GameTime(Clock clock) : TimeProvider
{
    public override TimeZoneInfo LocalTimeZone => clock.Zone;

    public override DateTimeOffset GetUtcNow() => clock.Utc;
}
