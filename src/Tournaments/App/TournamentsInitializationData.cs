using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Tournaments;

/// <summary>Services of the app that the tournaments need.</summary>
/// <param name="EnabledAutorotation">Whether the screen may rotate with the device.</param>
/// <param name="AvatarController">Null for leaderboards without pictures.</param>
public sealed record TournamentsInitializationData(
    ITournamentsAppStateSender AppStateSender,
    ITournamentsUiAdapter UiAdapter,
    ITournamentsSoundsAdapter SoundsAdapter,
    ITournamentsProgressCollection ProgressCollection,
    IDataProvider DataProvider,
    IWebRequestProvider RequestsProvider,
    bool EnabledAutorotation,
    IKivoAbController AbController,
    IJsonProvider JsonProvider,
    IBinarySerializer Serializer,
    ResourcesProvider ResourcesProvider,
    AwardsManager AwardsManager,
    IKivoAppController AppController,
    IConfigController ConfigController,
    KivoZendesk Zendesk,
    IPlayerAvatarController? AvatarController = null
);
