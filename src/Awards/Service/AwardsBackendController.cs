using KivoChess.Content;
using KivoChess.Formats;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>The only way to the two services. What comes back is read here; what to do with it is up to the callers.</summary>
public sealed class AwardsBackendController
{
    /// <param name="Headers">Name the player who won the awards: he may have his data removed while they wait.</param>
    private sealed record ClaimedAwards(List<UserClaimedAwardModel> UserAwards, Dictionary<string, string> Headers, Action<UserClaimedAwardModel[]>? OnSuccess);

    private readonly AwardsRequests _awardsRequests, _upRequests;
    private readonly LocalizationControllerBase _localizationController;
    private readonly AwardsDataManager _dataManager;
    private readonly IKivoAbController _abController;

    private readonly Queue<ClaimedAwards> _requestsList = [];
    private bool _userProfilePostInProgress, _catalogRequestInProgress;
    private string _actualLocalizationCode = "";        // the language of the last catalogue that was asked for

    public AwardsBackendController(AwardsManagerSetup setup, AwardsDataManager dataManager)
    {
        (_localizationController, _dataManager, _abController) = (setup.LocalizationController, dataManager, setup.AbController);
        _awardsRequests = new(setup.AwardsServer, setup.Network, setup.KivoAppController);
        _upRequests = new(setup.UserProfileServer, setup.Network, setup.KivoAppController);
        _localizationController.OnLanguageChange += OnLanguageChange;
        setup.KivoAppController.SessionStateChanged += state =>
        {
            if (state == KivoSessionState.started && !_catalogRequestInProgress) OnNeedUpdateCatalog?.Invoke();
        };
    }

    /// <summary>The catalogue is in another language than the player's, or from an earlier session: each week brings new awards.</summary>
    public event Action? OnNeedUpdateCatalog;

    /// <param name="etag">Of the catalogue that is here already: the answer is then 304 if there is no other.</param>
    public void GetAwardMetas(string etag, Action<ENetworkRequestSucceedResult> success, Action<ENetworkRequestFailedResult> failed)
    {
        _catalogRequestInProgress = true;
        _actualLocalizationCode = _localizationController.GetActualFileCode();
        var headers = _awardsRequests.GetHeaders(etag);
        headers[Constants.LanguageHeader] = _actualLocalizationCode;
        var body = AwardsSystemSerializer.Serialize(new AwardsCatalogRequestModel { Ab = _abController.ActualGroups });
        _awardsRequests.Post(Constants.AwardMetaCall, headers, body, result => Answer(() => success(result)), result => Answer(() => failed(result)));

        void Answer(Action tell)
        {
            _catalogRequestInProgress = false;
            tell();
            OnLanguageChange();
        }
    }

    /// <summary>Fails when the answer is about somebody who has had his data removed meanwhile.</summary>
    public void GetUserAwards(Action<UserAwardsResponseAwardModel[]> success, Action<ENetworkRequestFailedResult> failed, Action notModified)
    {
        var headers = _upRequests.GetHeaders();
        if (_dataManager.GetUserAwardsRequestTimestamp() is > 0 and var from) headers[Constants.FromHeader] = $"{from}";
        _upRequests.Get(headers, Read, failed);

        void Read(ENetworkRequestSucceedResult result)
        {
            if (headers[Constants.EuidHeader] != _upRequests.GetHeaders()[Constants.EuidHeader]) failed(new(ENetworkRequestFailedReason.Undefined));
            else if (result.ResponseCode == Constants.NotModified) notModified();
            else if (AwardsSystemSerializer.TryDeserialize(result.DownloadHandler.Data, out UserAwardsResponseModel? response))
            {
                _dataManager.SetUserAwardsRequestTimestamp(response.Timestamp);
                success(WithoutNulls(response.Awards));
            }
            else failed(new(ENetworkRequestFailedReason.Undefined));
        }
    }

    /// <summary>Asks for the numbers of awards that an older release knew by name.</summary>
    public void Migrate(string[] legacyIds, Action<AwardsMigrationResponseAwardModel[]> success, Action failed)
    {
        var body = AwardsSystemSerializer.Serialize(new AwardsMigrationRequestModel { LegacyAwardIds = legacyIds });
        _awardsRequests.Post(Constants.MigrateCall, _awardsRequests.GetHeaders(), body, Read, _ => failed());

        void Read(ENetworkRequestSucceedResult result)
        {
            if (AwardsSystemSerializer.TryDeserialize(result.DownloadHandler.Data, out AwardsMigrationResponseModel? response)) success(WithoutNulls(response.Awards));
            else failed();
        }
    }

    /// <summary>
    /// One message after the other. One that fails is dropped: the awards themselves remember that they still have to be told.
    /// </summary>
    /// <param name="success">Hears which awards the service accepted.</param>
    public void PostUserClaimedAwards(List<UserClaimedAwardModel> userAwards, Action<UserClaimedAwardModel[]>? success)
    {
        _requestsList.Enqueue(new(userAwards, _upRequests.GetHeaders(), success));
        PostNextRequest();
    }

    private void PostNextRequest()
    {
        if (_userProfilePostInProgress || !_requestsList.TryDequeue(out var request)) return;
        _userProfilePostInProgress = true;
        var body = AwardsSystemSerializer.Serialize(new UserClaimedAwardsModel { Awards = [.. request.UserAwards] });
        _upRequests.Post("", request.Headers, body, Read, _ => Next());

        void Read(ENetworkRequestSucceedResult result)
        {
            try
            {
                if (AwardsSystemSerializer.TryDeserialize(result.DownloadHandler.Data, out UserClaimedAwardsModel? accepted)) request.OnSuccess?.Invoke(WithoutNulls(accepted.Awards));
            }
            finally { Next(); }
        }

        void Next()
        {
            _userProfilePostInProgress = false;
            PostNextRequest();
        }
    }

    /// <summary>What an answer does not describe reads as null.</summary>
    private static T[] WithoutNulls<T>(T?[] awards) where T : class => [.. awards.OfType<T>()];

    /// <summary>While a request is on its way nothing is done; its answer looks again.</summary>
    private void OnLanguageChange()
    {
        if (!_catalogRequestInProgress && _actualLocalizationCode != _localizationController.GetActualFileCode()) OnNeedUpdateCatalog?.Invoke();
    }
}
