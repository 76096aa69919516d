using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>
/// Sends requests that have to succeed in a busy network. A few run at the same time, and the others wait by priority.
/// Each is tried up to six times, then calls exactly one of its two callbacks.
/// </summary>
public sealed class ENetwork
{
    /// <summary>Status codes with which a server refuses a request for good, so that retries are useless.</summary>
    private static readonly long[] _codesWithoutRetry = [400, 422];

    private readonly byte _maxConcurrentRequests;
    private readonly World _world = World.Current;
    private readonly List<ENetworkRequest> _waiting = [];
    private readonly Dictionary<ulong, ENetworkRequest> _inProcess = [];
    private readonly List<ENetworkRequest> _snapshot = [];
    private readonly List<ENetworkRequest> _retries = [];
    private ulong _requestsCreated;

    public ENetwork(byte concurrentRequestsAvailable = 7)
    {
        _maxConcurrentRequests = concurrentRequestsAvailable;
        var node = new Node("[NTWK]RequestHelper");
        node.KeepAcrossScenes();
        node.Add<ENetworkRequestHelper>().OnUpdate += OnUpdate;
    }

    public int RequestsInProcessNow => _inProcess.Count;
    public static bool HasInternet => ApplicationUtils.IsInternetConnection;

    /// <returns>The number of the request, from 1, or 0 if it was refused because there is no network.</returns>
    public ulong Get(ENetworkRequestModel model) => Accept(ENetworkRequestType.Get, model);

    /// <summary>Returns the number of the request, or 0 if it was refused because there is no network.</summary>
    public ulong Post(ENetworkRequestModel model) => Accept(ENetworkRequestType.Post, model);

    private ulong Accept(ENetworkRequestType type, ENetworkRequestModel model)
    {
        if (model.InternetCheck && !HasInternet)
        {
            Fail(model, ENetworkRequestFailedReason.NoInternet);
            return 0;
        }
        var request = new ENetworkRequest(++_requestsCreated, type, model);
        SendOrEnqueue(request);
        return request.Id;
    }

    /// <summary>
    /// Sends a request if none is waiting and not too many are running. Otherwise adds it to the queue before others of
    /// the same priority, because the player needs the newest now.
    /// </summary>
    private void SendOrEnqueue(ENetworkRequest request)
    {
        if (_waiting.Count == 0 && _inProcess.Count < _maxConcurrentRequests)
            Send(request);
        else
        {
            var place = _waiting.FindIndex(other => other.Model.Priority <= request.Model.Priority);
            _waiting.Insert(place < 0 ? _waiting.Count : place, request);
        }
    }

    private void Send(ENetworkRequest request)
    {
        _inProcess[request.Id] = request;
        request.StartAttempt();
    }

    private void OnUpdate()
    {
        if (_waiting.Count > 0)
            FailExpiredRequests();
        if (_inProcess.Count == 0)
            return;
        _snapshot.AddRange(_inProcess.Values);
        foreach (var request in _snapshot)
        {
            request.AddTime(_world.Clock.Delta);
            if (request.Call.Done)
                HandleResponse(request);
            else if (request.HasTimedOut)
                GiveUp(request, ENetworkRequestFailedReason.TimeOut);
            else if (request.IsSilent)
            {
                request.Call.LogServerProblem($"No data received for {request.Model.MaxSilenceSeconds} seconds");
                RetryOrGiveUp(request);
            }
        }
        _snapshot.Clear();

        while (_waiting.Count > 0 && _inProcess.Count < _maxConcurrentRequests)
        {
            var next = _waiting[0];
            _waiting.RemoveAt(0);
            Send(next);
        }
        foreach (var request in _retries)
            SendOrEnqueue(request);
        _retries.Clear();
    }

    /// <summary>Fails waiting requests whose time limit is over, but only after at least two tries.</summary>
    private void FailExpiredRequests()
    {
        for (var i = _waiting.Count - 1; i >= 0; i--)
        {
            var request = _waiting[i];
            if (request.AttemptNumber < 2)
                continue;
            request.SecondsLeft -= _world.Clock.Delta;
            if (!request.HasTimedOut)
                continue;
            _waiting.RemoveAt(i);
            Fail(request.Model, ENetworkRequestFailedReason.TimeOut);
        }
    }

    private void HandleResponse(ENetworkRequest request)
    {
        var sent = request.Call;
        if (!IsReadable(request.Receiver))
            GiveUp(request, ENetworkRequestFailedReason.DownloadHandlerDisposed);
        else if (!sent.NetworkFailed && !sent.HttpFailed)
            Succeed(request);
        else if (_codesWithoutRetry.Contains(sent.Status))
            GiveUp(request, ENetworkRequestFailedReason.ResponseCode, sent.Status);
        else if (request.HasTimedOut)
            GiveUp(request, ENetworkRequestFailedReason.TimeOut);
        else
            RetryOrGiveUp(request);
    }

    private void RetryOrGiveUp(ENetworkRequest request)
    {
        if (request.AttemptNumber > request.Model.RetryAttempts)
            GiveUp(request, ENetworkRequestFailedReason.MaxRetryAttemptsAchieved);
        else
        {
            RemoveFromProcess(request, keepReceiver: false);
            _retries.Add(request);
        }
    }

    private void Succeed(ENetworkRequest request)
    {
        var (model, sent) = (request.Model, request.Call);
        var result = new ENetworkRequestSucceedResult(
            model.Url,
            sent.ResponseHeaders,
            sent.Status,
            request.AttemptNumber - 1,
            request.LastAttemptSeconds,
            request.Receiver
        );
        _inProcess.Remove(request.Id);
        _world.Log.Notify(model.OnSuccess, listener => listener(result));
        request.Release(keepReceiver: !model.DisposeDownloadHandlerAfterSuccess);
    }

    private void GiveUp(ENetworkRequest request, ENetworkRequestFailedReason reason, long code = -1)
    {
        RemoveFromProcess(request, keepReceiver: false);
        Fail(request.Model, reason, code);
    }

    private void RemoveFromProcess(ENetworkRequest request, bool keepReceiver)
    {
        _inProcess.Remove(request.Id);
        request.Release(keepReceiver);
    }

    private void Fail(ENetworkRequestModel model, ENetworkRequestFailedReason reason, long code = -1) =>
        _world.Log.Notify(model.OnFailed, listener => listener(new(reason, code, model.Url)));

    private static bool IsReadable(IReceiver receiver)
    {
        try
        {
            _ = receiver.Data;
            return true;
        }
        catch (ObjectDisposedException)
        {
            return false;
        }
    }
}
