using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Nothing has to be called there: the store opens whenever there is a connection.</summary>
public sealed class NativeRateUsProviderIos(IKivoUtils kivoUtils) : NativeRateUsProviderMock(kivoUtils)
{
    public override bool OpenAppInPlayStore() => ApplicationUtils.IsInternetConnection;
}
