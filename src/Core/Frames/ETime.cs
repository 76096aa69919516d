using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Current date and time of the game. Can be used from any thread.</summary>
public static class ETime
{
    public static DateTime Now => World.Current.Clock.Local;
    public static DateTime UtcNow => World.Current.Clock.Utc;
}
