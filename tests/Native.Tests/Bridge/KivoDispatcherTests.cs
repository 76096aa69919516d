namespace KivoChess.Native.Tests;

public sealed class KivoDispatcherTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void Every_listener_gets_each_message_once_even_if_another_throws_or_is_added()
    {
        _phone.Run.ExpectError("deaf");
        KivoDispatcher.RegisterListener((_, _) => throw new InvalidOperationException("deaf"));
        KivoDispatcher.RegisterListener(Hear);
        KivoDispatcher.RegisterListener(Hear);
        KivoDispatcher.RegisterListener((name, _) => KivoDispatcher.RegisterListener(HearLate));
        _phone.Say("a", "1");
        _phone.Say("b", "2");
        Assert.Equal(["a 1", "late a", "b 2", "late b"], _heard);

        void Hear(string name, string data) => _heard.Add($"{name} {data}");
        void HearLate(string name, string data) => _heard.Add($"late {name}");
    }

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
        _phone.Say("EConsent", "{\"consent\":");
        _phone.Say("EConsent", """{"consent":true}""");
        Assert.Equal(["started", "False", "True"], _heard);
    }

    [Fact]
    public void Modules_are_found_by_their_number()
    {
        Assert.Same(
            AndroidInvoker.GetNativeClass(AndroidModule.AppUpdatePlugin),
            AndroidInvoker.GetNativeClass((AndroidModule)17)
        );
        var unknown = Assert.Throws<ArgumentException>(() => AndroidInvoker.GetNativeClass((AndroidModule)18));
        Assert.Equal("Wrong android module type: 18", unknown.Message);
        Assert.Throws<ArgumentOutOfRangeException>("androidModule", () =>
            AndroidInvoker.GetNativeClass(AndroidModule.EngineUtils)
        );
    }

    [Theory]
    [InlineData("4.20.1", "4.20.1")]
    [InlineData("build 4.20, revision 7", "4.20")]
    [InlineData("none", "none")]
    public void The_version_of_a_module_is_the_number_in_its_answer(string said, string version)
    {
        _phone.Register("modules.engine.EnginePlugin", new Module(said));
        Assert.Equal(version, KivoDispatcher.ModuleVersion);
    }

    private sealed class Module(string version) : Engine.NativePlugin
    {
        public string GetModuleVersion() => version;
    }
}
