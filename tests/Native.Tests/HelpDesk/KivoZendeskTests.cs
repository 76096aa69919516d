using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Native.Tests;

/// <summary>
/// Checks how often unread replies are requested from the help desk, and which data it gets about the player.
/// </summary>
public sealed class KivoZendeskTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly Desk _desk = new();
    private readonly KivoZendesk _zendesk = new();

    public KivoZendeskTests() => _phone.Register("wrappers.ZendeskUtils", _desk);

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void Unread_replies_are_requested_rarely_and_only_after_a_visit_to_the_help_desk()
    {
        Assert.Throws<ENotInitializedException>(() => _zendesk.ShowHelpCenter(0));
        _zendesk.Initialize();
        Assert.Equal(0, Ask(200));

        _zendesk.ShowHelpCenter(0);
        Assert.Equal(1, Ask(50)); // no second request, because the first one is still pending
        Answer("0");
        Assert.Equal(0, Ask(5));
        Assert.Equal(2, Ask(119, answer: "0"));
        Answer("what?");
        Assert.Equal(0, _zendesk.MessagesCount);

        Assert.Equal(1, Ask(62, answer: "3"));
        Assert.Equal((3, 0), (_zendesk.MessagesCount, Ask(200))); // no more requests, because there are unread replies

        _zendesk.ShowUserTickets(0);
        AppFocusEvents.Instance.OnFocus(true);
        Assert.Equal(1, _desk.Asked); // requested at once when the player returns
        Answer("0");

        _phone.Run.World.Clock.Utc += TimeSpan.FromDays(11);
        Assert.Equal(0, Ask(200));
    }

    [Fact]
    public void A_missing_response_does_not_block_later_requests()
    {
        _zendesk.Initialize();
        _zendesk.ShowHelpCenter(0);
        Assert.Equal(2, Ask(200));
    }

    [Fact]
    public void Tickets_contain_the_players_id_and_groups()
    {
        _zendesk.Initialize();
        _zendesk.ShowHelpCenter(0);
        _zendesk.SetCustomParameter(KivoZendesk.EuidKey, "u\"1\\");
        var groups = new KivoAbController();
        groups.Initialize();
        _phone.Say("EABTestUpdated", """{"one":"a","two":"b"}""");
        _zendesk.ShowUserTickets(0);
        Assert.Equal([null, """{"360012974318":"u1","360009076018":"a,b"}"""], _desk.Fields);
    }

    /// <summary>
    /// Requests the number of unread replies every second, as the badge does. Returns how many of these requests
    /// reached the help desk.
    /// </summary>
    private int Ask(int seconds, string? answer = null)
    {
        _desk.Asked = 0;
        for (var second = 0; second < seconds; second++)
        {
            var asked = _desk.Asked;
            _zendesk.RequestUnreadMessagesCount();
            if (answer is not null && _desk.Asked > asked)
                Answer(answer);
            _phone.Run.World.Clock.Utc += TimeSpan.FromSeconds(1);
        }
        var count = _desk.Asked;
        _desk.Asked = 0;
        return count;
    }

    private void Answer(string count) => _phone.Say("ETicketsCountUpdated", count);

    private sealed class Desk : NativePlugin
    {
        public int Asked;
        public readonly List<string?> Fields = [];

        public static void Initialize() { }

        public void CheckTickets() => Asked++;

        public void ShowHelpCenter(string? fields) => Fields.Add(fields);

        public void ShowUserTickets(string? fields) => Fields.Add(fields);
    }
}
