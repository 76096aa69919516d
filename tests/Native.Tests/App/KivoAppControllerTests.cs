/*
 * Sends messages of the native side to the app controller through a simulated phone and collects
 * what its events report in _heard. Listeners are attached before Initialize, so nothing raised
 * during the start is missed.
 */
namespace KivoChess.Native.Tests;

public sealed class KivoAppControllerTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _phone.Dispose();

    /// <summary>
    /// The JSON must hold the exact lower-case name. Another case, the number "0" as text, which
    /// Enum.Parse would accept, and a missing key leave the listeners without a call.
    /// </summary>
    [Theory]
    [InlineData("""{"state":"background"}""", "background")]
    [InlineData("""{"state":"foreground"}""", "foreground")]
    [InlineData("""{"state":"Foreground"}""", "")]
    [InlineData("""{"state":"0"}""", "")]
    [InlineData("{}", "")]
    public void Only_exact_names_of_states_are_accepted(string data, string heard)
    {
        var app = new KivoAppControllerAndroid();
        app.AppStateChanged += state => _heard.Add($"{state}");
        app.Initialize();
        _phone.Say("ELApplicationStateChanged", data);
        _phone.Run.Frames(2);
        Assert.Equal(heard, string.Join(",", _heard));
    }

    [Fact]
    public void An_unreadable_consent_answer_counts_as_a_no_and_failing_listeners_do_not_stop_the_start()
    {
        var app = new KivoAppController();
        app.Initialized += _ => throw new InvalidOperationException("first");
        app.Initialized += _ => _heard.Add("started");
        app.ConsentAccepted += _ => throw new InvalidOperationException("second");
        app.ConsentAccepted += accepted => _heard.Add($"{accepted}");
        app.Initialize();
        foreach (var error in (string[])["EConsent", "first", "second"])
            _phone.Run.ExpectError(error);
        // This JSON is cut off, so it gives one error and the answer False. The complete message
        // after it still gives True.
        _phone.Say("EConsent", "{\"consent\":");
        _phone.Say("EConsent", """{"consent":true}""");
        Assert.Equal(["started", "False", "True"], _heard);
    }
}
