using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Functions of the platform for ratings.</summary>
public interface INativeRateUsProvider
{
    /// <summary>Returns the time since the app last stopped responding, or null if that has not happened.</summary>
    TimeSpan? GetLastAnrDateTime();
    TimeSpan? GetLastCrashDateTime();

    /// <summary>Asks the platform for its rating dialog. The platform decides whether to show it.</summary>
    void ShowRateDialog(int delayMilliseconds);
    bool OpenAppInPlayStore();
}

public sealed class NativeRateUsProviderAndroid(IKivoUtils kivoUtils) : INativeRateUsProvider
{
    private const string Helper = "com.kivolane.engine.RateUsHelper";

    public TimeSpan? GetLastAnrDateTime() => ToTimeSpan(kivoUtils.SecondsFromLastAnr());

    public TimeSpan? GetLastCrashDateTime() => ToTimeSpan(kivoUtils.SecondsFromLastCrash());

    public void ShowRateDialog(int delayMilliseconds) => World.Current.Native.Call(Helper, "ShowRateUsDialog");

    public bool OpenAppInPlayStore()
    {
        World.Current.Native.Call(Helper, "OpenAppInPlayStore", World.Current.Options.AppId);
        return true;
    }

    private static TimeSpan? ToTimeSpan(long seconds) => seconds <= 0 ? null : TimeSpan.FromSeconds((double)seconds);
}
