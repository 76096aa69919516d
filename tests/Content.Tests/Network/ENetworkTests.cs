/*
 * Checks the request queue of ENetwork against a local server: which failures are repeated, in
 * which order waiting requests are sent, and what a time limit does. Both tests queue several
 * requests, let their callbacks write to the list "told", and run the world until the expected
 * number of lines is there.
 */
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Content.Tests;

public sealed class ENetworkTests : IDisposable
{
    private readonly Client _client = new();
    private NastyServer Server => _client.Server;
    private TestRun Run => _client.Run;

    public void Dispose() => _client.Dispose();

    [Fact]
    public void The_queue_repeats_only_requests_that_can_still_succeed()
    {
        var network = new ENetwork(2);
        var tries = 0;
        // Fails on tries 1 and 2 and answers on try 3, hence the 2 retries reported below.
        Server.Pages["/late"] = _ => ++tries < 3 ? 500 : "here";
        Server.Pages["/broken"] = _ => 500;
        Server.Pages["/refused"] = _ => 422;
        List<string> told = [];
        foreach (var page in new[] { "/late", "/broken", "/refused" })
            network.Get(
                new(
                    Server.Url + page,
                    ENetworkDownloadHandlerProviders.BufferHandlerProvider(),
                    onSuccess: result =>
                        told.Add($"{page} {Encoding.UTF8.GetString(result.DownloadHandler.Data)} {result.RetriesDone}"),
                    onFailed: result => told.Add($"{page} {result.Reason} {result.ResponseCode}")
                )
            );
        Run.Until(() => told.Count == 3);

        // The lines are sorted, because the order in which the three requests end does not matter
        // here.
        Assert.Equal(
            ["/broken MaxRetryAttemptsAchieved -1", "/late here 2", "/refused ResponseCode 422"],
            told.Order(StringComparer.Ordinal)
        );
        // /broken is asked once and then repeated five times before the queue gives up. The 422 is
        // final at once.
        Assert.Equal((6, 1), (Server.Count("/broken"), Server.Count("/refused")));
    }

    [Fact]
    public void Requests_are_sent_by_priority_and_fail_after_their_time_limit()
    {
        var network = new ENetwork(1);
        List<string> told = [];
        // Notes the page before it runs "then", so a request queued from there cannot come before
        // its cause in the list.
        ENetworkRequestModel Wish(string page, int priority, float timeOut = 0, Action? then = null) =>
            new(
                Server.Url + page,
                ENetworkDownloadHandlerProviders.BufferHandlerProvider(),
                priority,
                timeOutSeconds: timeOut,
                onSuccess: _ =>
                {
                    told.Add(page);
                    then?.Invoke();
                },
                onFailed: result => told.Add($"{page} {result.Reason}")
            );
        foreach (var page in new[] { "/first", "/later", "/urgent", "/newest", "/spontaneous" })
            Server.Pages[page] = _ => "here";
        Server.Pages["/dead"] = _ => new(Body: new byte[10], Missing: 10, Hangs: true);

        // A request that is sent by a callback waits in the same queue as all others.
        network.Get(Wish("/first", 0, then: () => network.Get(Wish("/spontaneous", 1))));
        network.Get(Wish("/later", 0));
        network.Get(Wish("/urgent", 5));
        network.Get(Wish("/newest", 5));
        Run.Until(() => told.Count == 5);
        // /first is sent before the others compete. Of the two with priority 5, the one queued
        // last goes first. /spontaneous is queued last of all, but its 1 still beats the 0 of
        // /later.
        Assert.Equal(["/first", "/newest", "/urgent", "/spontaneous", "/later"], told);

        told.Clear();
        network.Get(Wish("/dead", 0, timeOut: 2.2f));
        network.Get(Wish("/later", 0));
        Run.Until(() => told.Count == 2);
        // /later can only follow because the request that timed out makes room in the queue.
        Assert.Equal(["/dead TimeOut", "/later"], told);
    }
}
