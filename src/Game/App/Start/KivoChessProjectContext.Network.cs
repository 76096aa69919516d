using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>What the game asks of the web. Without a service or a network all of it answers that there is none, and the game has its own.</summary>
public sealed partial class KivoChessProjectContext
{
    private const int MostRequests = 7, MostContentRequests = 4;

    private ENetwork _network = null!;
    private ResourcesProvider _contentFiles = null!;

    /// <summary>Before any module looks for its link.</summary>
    private void CreateNetwork()
    {
        ServiceList.Host = GameFeatures.Of(World).Service?.ToString() ?? "";
        var services = ServiceList.Read();
        Bind(services);
        var content = services.Fill(new KAMSServerLink());
        ServerSettings.Init(new(content, services.Fill(new TournamentsServerLink())));
        Bind(_network = new(MostRequests));
        var headers = new DefaultRequestsHeadersProvider(_appController, _localizationListener);
        Bind(_contentFiles = new(content, new GeneralJsonProvider(), headers, new BinarySerializer(), MostContentRequests));
    }
}
