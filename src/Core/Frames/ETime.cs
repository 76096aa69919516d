using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>The date and time by which the game goes. Callable from any thread.</summary>
public static class ETime
{
    public static DateTime Now => World.Current.Clock.Local;
    public static DateTime UtcNow => World.Current.Clock.Utc;
}
