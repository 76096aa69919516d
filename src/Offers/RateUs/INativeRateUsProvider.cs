using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>The platform's side of ratings.</summary>
public interface INativeRateUsProvider
{
    /// <summary>How long ago the app did not answer; null if it always has. The same for crashes.</summary>
    TimeSpan? GetLastAnrDateTime();
    TimeSpan? GetLastCrashDateTime();

    /// <summary>The platform asks, if it thinks fit.</summary>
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
