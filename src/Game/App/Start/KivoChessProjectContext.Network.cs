using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>
/// This part sets up requests to the service. Without a service or a network they fail, and the game uses its own data.
/// </summary>
public sealed partial class KivoChessProjectContext
{
    private const int MaxRequests = 7;
    private const int MaxContentRequests = 4;

    private ENetwork _network = null!;
    private ResourcesProvider _contentFiles = null!;

    /// <summary>Sets up addresses and requests. Called before any module looks up its address.</summary>
    private void CreateNetwork()
    {
        ServiceList.Host = GameFeatures.Of(World).Service?.ToString() ?? "";
        var services = ServiceList.Read();
        Bind(services);
        var content = services.Fill(new KAMSServerLink());
        ServerSettings.Init(new(content, services.Fill(new TournamentsServerLink())));
        Bind(_network = new(MaxRequests));
        var headers = new DefaultRequestsHeadersProvider(_appController, _localizationListener);
        Bind(
            _contentFiles = new(content, new GeneralJsonProvider(), headers, new BinarySerializer(), MaxContentRequests)
        );
    }
}
