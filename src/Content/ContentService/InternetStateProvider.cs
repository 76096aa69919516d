using KivoChess.Core;

namespace KivoChess.Content;

/// <summary>
/// Checks whether requests can be sent. This needs a network connection and the address of the service.
/// </summary>
public sealed class InternetStateProvider(BaseServerLink link)
{
    public bool HasInternet() => link.GetLink().Length > 0 && ApplicationUtils.IsInternetConnection;
}
