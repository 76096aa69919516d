using KivoChess.Content;
using KivoChess.Formats;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>Sends all requests to the two award services, and reads the responses.</summary>
public sealed class AwardsBackendController
{
    /// <param name="Headers">
    /// Headers that name the player who won the awards. His data may be deleted while the request is waiting.
    /// </param>
    private sealed record ClaimedAwardsRequest(
        List<UserClaimedAwardModel> UserAwards,
        Dictionary<string, string> Headers,
        Action<UserClaimedAwardModel[]>? OnSuccess
    );

    private readonly AwardsRequests _awardsRequests;
    private readonly AwardsRequests _upRequests;
    private readonly LocalizationControllerBase _localizationController;
    private readonly AwardsDataManager _dataManager;
    private readonly IKivoAbController _abController;

    private readonly Queue<ClaimedAwardsRequest> _requestsList = [];
    private bool _userProfilePostInProgress;
    private bool _catalogRequestInProgress;
    private string _actualLocalizationCode = ""; // language of the last requested catalogue

    public AwardsBackendController(AwardsManagerSetup setup, AwardsDataManager dataManager)
    {
        _localizationController = setup.LocalizationController;
        _dataManager = dataManager;
        _abController = setup.AbController;
        _awardsRequests = new(setup.AwardsServer, setup.Network, setup.KivoAppController);
        _upRequests = new(setup.UserProfileServer, setup.Network, setup.KivoAppController);
        _localizationController.OnLanguageChange += OnLanguageChange;
        setup.KivoAppController.SessionStateChanged += state =>
        {
            if (state == KivoSessionState.started && !_catalogRequestInProgress)
                OnNeedUpdateCatalog?.Invoke();
        };
    }

    /// <summary>
    /// Raised when the catalogue has to be requested again, because the language has changed or a new session has
    /// started.
    /// </summary>
    public event Action? OnNeedUpdateCatalog;

    /// <param name="etag">
    /// Version of the saved catalogue. If it is still the newest one, the response has code 304.
    /// </param>
    public void GetAwardMetas(
        string etag,
        Action<ENetworkRequestSucceedResult> success,
        Action<ENetworkRequestFailedResult> failed
    )
    {
        _catalogRequestInProgress = true;
        _actualLocalizationCode = _localizationController.GetActualFileCode();
        var headers = _awardsRequests.GetHeaders(etag);
        headers[Constants.LanguageHeader] = _actualLocalizationCode;
        var body = AwardsSystemSerializer.Serialize(new AwardsCatalogRequestModel { Ab = _abController.ActualGroups });
        _awardsRequests.Post(
            Constants.AwardMetaCall,
            headers,
            body,
            result => Answer(() => success(result)),
            result => Answer(() => failed(result))
        );

        void Answer(Action tell)
        {
            _catalogRequestInProgress = false;
            tell();
            OnLanguageChange();
        }
    }

    /// <summary>Requests the player's awards. Fails if his data was deleted in the meantime.</summary>
    public void GetUserAwards(
        Action<UserAwardsResponseAwardModel[]> success,
        Action<ENetworkRequestFailedResult> failed,
        Action notModified
    )
    {
        var headers = _upRequests.GetHeaders();
        if (_dataManager.GetUserAwardsRequestTimestamp() is > 0 and var from)
            headers[Constants.FromHeader] = $"{from}";
        _upRequests.Get(headers, Read, failed);

        void Read(ENetworkRequestSucceedResult result)
        {
            if (headers[Constants.EuidHeader] != _upRequests.GetHeaders()[Constants.EuidHeader])
                failed(new(ENetworkRequestFailedReason.Undefined));
            else if (result.ResponseCode == Constants.NotModified)
                notModified();
            else if (
                AwardsSystemSerializer.TryDeserialize(
                    result.DownloadHandler.Data,
                    out UserAwardsResponseModel? response
                )
            )
            {
                _dataManager.SetUserAwardsRequestTimestamp(response.Timestamp);
                success(WithoutNulls(response.Awards));
            }
            else
                failed(new(ENetworkRequestFailedReason.Undefined));
        }
    }

    /// <summary>Requests the new ids for the names of an older release.</summary>
    public void Migrate(string[] legacyIds, Action<AwardsMigrationResponseAwardModel[]> success, Action failed)
    {
        var body = AwardsSystemSerializer.Serialize(new AwardsMigrationRequestModel { LegacyAwardIds = legacyIds });
        _awardsRequests.Post(Constants.MigrateCall, _awardsRequests.GetHeaders(), body, Read, _ => failed());

        void Read(ENetworkRequestSucceedResult result)
        {
            if (
                AwardsSystemSerializer.TryDeserialize(
                    result.DownloadHandler.Data,
                    out AwardsMigrationResponseModel? response
                )
            )
                success(WithoutNulls(response.Awards));
            else
                failed();
        }
    }

    /// <summary>
    /// Reports awards to the service, one request after the other. A failed request is dropped, because the awards stay
    /// marked as unconfirmed.
    /// </summary>
    /// <param name="success">Gets the awards that the service has accepted.</param>
    public void PostUserClaimedAwards(List<UserClaimedAwardModel> userAwards, Action<UserClaimedAwardModel[]>? success)
    {
        _requestsList.Enqueue(new(userAwards, _upRequests.GetHeaders(), success));
        PostNextRequest();
    }

    private void PostNextRequest()
    {
        if (_userProfilePostInProgress || !_requestsList.TryDequeue(out var request))
            return;
        _userProfilePostInProgress = true;
        var body = AwardsSystemSerializer.Serialize(new UserClaimedAwardsModel { Awards = [.. request.UserAwards] });
        _upRequests.Post("", request.Headers, body, Read, _ => Next());

        void Read(ENetworkRequestSucceedResult result)
        {
            try
            {
                if (
                    AwardsSystemSerializer.TryDeserialize(
                        result.DownloadHandler.Data,
                        out UserClaimedAwardsModel? accepted
                    )
                )
                    request.OnSuccess?.Invoke(WithoutNulls(accepted.Awards));
            }
            finally
            {
                Next();
            }
        }

        void Next()
        {
            _userProfilePostInProgress = false;
            PostNextRequest();
        }
    }

    /// <summary>Removes null entries, which are awards that could not be read.</summary>
    private static T[] WithoutNulls<T>(T?[] awards)
        where T : class => [.. awards.OfType<T>()];

    /// <summary>
    /// Requests a catalogue in the new language. If a request is running, waits for its response first.
    /// </summary>
    private void OnLanguageChange()
    {
        if (!_catalogRequestInProgress && _actualLocalizationCode != _localizationController.GetActualFileCode())
            OnNeedUpdateCatalog?.Invoke();
    }
}
