using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Tournaments;

/// <summary>All that the tournaments need from the app.</summary>
/// <param name="EnabledAutorotation">The device may turn the screen.</param>
/// <param name="AvatarController">Null for tables without pictures.</param>
public sealed record TournamentsInitializationData(
    ITournamentsAppStateSender AppStateSender, ITournamentsUiAdapter UiAdapter, ITournamentsSoundsAdapter SoundsAdapter, ITournamentsProgressCollection ProgressCollection,
    IDataProvider DataProvider, IWebRequestProvider RequestsProvider, bool EnabledAutorotation, IKivoAbController AbController, IJsonProvider JsonProvider,
    IBinarySerializer Serializer, ResourcesProvider ResourcesProvider, AwardsManager AwardsManager, IKivoAppController AppController, IConfigController ConfigController, KivoZendesk Zendesk,
    IPlayerAvatarController? AvatarController = null);
