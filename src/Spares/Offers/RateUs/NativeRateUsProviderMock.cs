using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>
/// Never shows a dialog, and always pretends to open the store. Only the times since the last errors are real.
/// </summary>
public class NativeRateUsProviderMock(IKivoUtils kivoUtils) : INativeRateUsProvider
{
    private readonly NativeRateUsProviderAndroid _androidProvider = new(kivoUtils);

    public TimeSpan? GetLastAnrDateTime() => _androidProvider.GetLastAnrDateTime();

    public TimeSpan? GetLastCrashDateTime() => _androidProvider.GetLastCrashDateTime();

    public void ShowRateDialog(int delayMilliseconds) { }

    public virtual bool OpenAppInPlayStore() => true;
}
