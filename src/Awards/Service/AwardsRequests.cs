/*
 * Builds the requests for one service, whose address and timeout come from the link.
 * AwardsBackendController keeps two instances, one for each service. It first takes a dictionary
 * from GetHeaders, may add its own entries, and then passes it to Get or Post. Both go through
 * Request, and the result arrives in one of the two callbacks.
 */
using KivoChess.Content;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Awards;

/// <summary>
/// Sends requests with the common headers, either to the service with the catalogue or to the one with the player's
/// awards.
/// </summary>
public sealed class AwardsRequests(BaseServerLink link, ENetwork network, IKivoAppController kivoAppController)
{
    public Dictionary<string, string> GetHeaders(string etag = "")
    {
        // The ids are read anew at each call, so the dictionary names the player of that moment. A
        // queued post keeps it, and GetUserAwards compares its id with a newer one to notice that
        // the player has changed.
        var headers = new Dictionary<string, string>
        {
            ["Content-Type"] = "application/octet-stream",
            [Constants.EaidHeader] = kivoAppController.Eaid,
            [Constants.EuidHeader] = kivoAppController.Euid,
            [Constants.UserAgentHeader] = $"{kivoAppController.Eaid}/{World.Current.Options.AppVersion}",
        };
        // Without a saved version there is nothing to compare with, so the condition is left out.
        if (etag.Length > 0)
            headers[Constants.IfNoneMatchHeader] = etag;
        return headers;
    }

    public void Get(
        Dictionary<string, string> headers,
        Action<ENetworkRequestSucceedResult> success,
        Action<ENetworkRequestFailedResult> failed
    ) => network.Get(Request(link.GetLink(), headers, null, success, failed));

    /// <param name="call">Appended to the address.</param>
    public void Post(
        string call,
        Dictionary<string, string> headers,
        byte[] body,
        Action<ENetworkRequestSucceedResult> success,
        Action<ENetworkRequestFailedResult> failed
    ) => network.Post(Request(link.GetLink() + call, headers, body, success, failed));

    private ENetworkRequestModel Request(
        string url,
        Dictionary<string, string> headers,
        byte[]? body,
        Action<ENetworkRequestSucceedResult> success,
        Action<ENetworkRequestFailedResult> failed
    ) =>
        new(
            url,
            ENetworkDownloadHandlerProviders.BufferHandlerProvider(),
            headers: headers,
            data: body,
            timeOutSeconds: link.GetTimeout(),
            onSuccess: success,
            onFailed: failed
        );
}
