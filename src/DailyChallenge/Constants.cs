namespace KivoChess.DailyChallenge;

public static class Constants
{
    /// <summary>Version of the daily challenge, which is sent with every report and request.</summary>
    public const string PackageVersion = "2.7.3";

    /// <summary>Largest difference from 1 at which a day counts as finished.</summary>
    public const float Epsilon = 1e-6f;

    public static bool IsDone(float progress) => MathF.Abs(1 - progress) < Epsilon;

    public static bool IsStarted(float progress) => progress > 0 && !IsDone(progress);
}
