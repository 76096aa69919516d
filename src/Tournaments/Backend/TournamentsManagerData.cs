using KivoChess.Core;

namespace KivoChess.Tournaments;

/// <summary>Player data that the service already has, so that it is not sent twice.</summary>
public sealed class LastRequestData
{
    public string username = "";
    public int timezone;
    public int score_group = -1;

    /// <summary>Text from the last response, which the next request sends back.</summary>
    public string serverState = "";
}

/// <summary>Saved data of the tournaments: the player, the last response, and what was sent.</summary>
public sealed class TournamentsManagerData(IDataProvider dataProvider)
{
    public const string UserTokenKey = "TournamentsUserToken";
    private const string ResponseKey = "TournamentsSingleRequest";
    private const string RequestKey = "TournamentsSingleRequestInfo";

    public string UserToken
    {
        get;
        set => dataProvider.SetValue(UserTokenKey, field = value);
    } = dataProvider.GetValue(UserTokenKey, "");
    public string? UserName { get; set; }
    public BackendSingleResponse? SingleResponse { get; private set; } =
        dataProvider.GetValue<BackendSingleResponse?>(ResponseKey, null);
    public LastRequestData? LastRequestData { get; private set; } =
        dataProvider.GetValue<LastRequestData?>(RequestKey, null);

    public void Save(BackendSingleResponse response) => dataProvider.SetValue(ResponseKey, SingleResponse = response);

    public void Save(LastRequestData request) => dataProvider.SetValue(RequestKey, LastRequestData = request);

    public void ForceSave() => dataProvider.ForceSave();

    public void Clear()
    {
        UserName = null;
        SingleResponse = null;
        LastRequestData = null;
        UserToken = "";
        dataProvider.Delete<BackendSingleResponse>(ResponseKey);
        dataProvider.Delete<LastRequestData>(RequestKey);
        dataProvider.ForceSave();
    }
}
