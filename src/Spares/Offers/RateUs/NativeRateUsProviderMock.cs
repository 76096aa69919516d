using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>A platform that never asks, and whose store is always there. How long the app has run well is real.</summary>
public class NativeRateUsProviderMock(IKivoUtils kivoUtils) : INativeRateUsProvider
{
    private readonly NativeRateUsProviderAndroid _androidProvider = new(kivoUtils);

    public TimeSpan? GetLastAnrDateTime() => _androidProvider.GetLastAnrDateTime();
    public TimeSpan? GetLastCrashDateTime() => _androidProvider.GetLastCrashDateTime();
    public void ShowRateDialog(int delayMilliseconds) { }
    public virtual bool OpenAppInPlayStore() => true;
}
