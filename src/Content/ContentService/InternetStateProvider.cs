using KivoChess.Core;

namespace KivoChess.Content;

/// <summary>Whether there is anybody to ask: a network, and a service in it.</summary>
public sealed class InternetStateProvider(BaseServerLink link)
{
    public bool HasInternet() => link.GetLink().Length > 0 && ApplicationUtils.IsInternetConnection;
}
