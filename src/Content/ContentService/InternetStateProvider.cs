using KivoChess.Core;

namespace KivoChess.Content;

/// <summary>Returns whether requests are possible, because there is a network and the address of a service.</summary>
public sealed class InternetStateProvider(BaseServerLink link)
{
    public bool HasInternet() => link.GetLink().Length > 0 && ApplicationUtils.IsInternetConnection;
}
