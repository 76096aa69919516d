/*
 * Sends group messages from the phone to the controller and checks which listeners are called, and
 * in which order. The constructor subscribes before Initialize, and all three listeners write to
 * one list, which Report clears before each message and returns as text.
 */
namespace KivoChess.Native.Tests;

public sealed class KivoAbControllerTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly List<string> _told = [];
    private readonly KivoAbController _controller = new TemplateAbController();

    private enum Colors
    {
        grey,
        blue,
    }

    public KivoAbControllerTests()
    {
        _controller.GroupUpdated += (test, group) => _told.Add($"{test}={group}");
        _controller.Initialized += _ => _told.Add("ready");
        _controller.ActualGroupsUpdated += groups => _told.Add($"[{string.Join(",", groups)}]");
        _controller.Initialize();
    }

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void Listeners_are_called_only_for_new_and_changed_groups()
    {
        // Asking before any message is an error, not a null result.
        Assert.Throws<KivoInitializationException>(() => _controller.GetGroup("Colors"));
        Assert.Empty(_controller.ActualGroups);

        // Each group is told first, then ready, then the list of groups, which leaves out the
        // empty one.
        Assert.Equal(
            "Colors=grey, empty=, number=5, ready, [grey,5]",
            Report("""{"Colors":"grey","empty":"","number":5}""")
        );
        Assert.Equal("", Report("""{"Colors":"grey"}"""));
        // The message lacks number, yet 5 stays in the list: groups that are not mentioned keep
        // their value.
        Assert.Equal("Colors=blue, [blue,5]", Report("""{"Colors":"blue"}"""));
        Assert.Equal(
            (Colors.blue, "", null),
            (_controller.GetGroup<Colors>(), _controller.GetGroup("empty"), _controller.GetGroup("unknown"))
        );
        // Case matters: Grey counts as a change from blue, but is no member of Colors.
        Assert.Equal("Colors=Grey, [Grey,5]", Report("""{"Colors":"Grey"}"""));
        Assert.False(_controller.TryGetGroup<Colors>(out _));
        Assert.Equal("", Report("nonsense"));
        Assert.Contains("parse_error", Assert.Single(_phone.Events));
    }

    [Fact]
    public void An_unreadable_first_message_does_not_block_the_start()
    {
        Assert.Equal("ready, []", Report("nonsense"));
        // Without a known group the first enum member is returned, and nothing is thrown any more.
        Assert.Equal(Colors.grey, _controller.GetGroup<Colors>());
    }

    private string Report(string json)
    {
        _told.Clear();
        _phone.Say("EABTestUpdated", json);
        return string.Join(", ", _told);
    }
}
