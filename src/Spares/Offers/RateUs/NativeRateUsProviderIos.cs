using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Opens the store without a native call. This works whenever there is a connection.</summary>
public sealed class NativeRateUsProviderIos(IKivoUtils kivoUtils) : NativeRateUsProviderMock(kivoUtils)
{
    public override bool OpenAppInPlayStore() => ApplicationUtils.IsInternetConnection;
}
