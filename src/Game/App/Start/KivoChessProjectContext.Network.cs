using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Tournaments;

namespace KivoChess.Game;

/// <summary>What the game asks of the web. Without a service or a network all of it answers that there is none, and the game has its own.</summary>
public sealed partial class KivoChessProjectContext
{
    private const int MaxRequests = 7, MaxContentRequests = 4;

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
        Bind(_network = new(MaxRequests));
        var headers = new DefaultRequestsHeadersProvider(_appController, _localizationListener);
        Bind(_contentFiles = new(content, new GeneralJsonProvider(), headers, new BinarySerializer(), MaxContentRequests));
    }
}
