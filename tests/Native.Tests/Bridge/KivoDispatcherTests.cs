/*
 * Checks how KivoDispatcher passes native messages to its listeners and how it reads the version
 * of a module. Messages are delivered during Say, so the results can be compared without running a
 * frame.
 */
namespace KivoChess.Native.Tests;

public sealed class KivoDispatcherTests : IDisposable
{
    private readonly Phone _phone = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void Every_listener_gets_each_message_once_even_if_another_throws_or_is_added()
    {
        // Hear is registered twice but heard once for each message. HearLate is added while "a" is
        // being delivered and still gets "a"; the attempt to add it again during "b" has no
        // effect, as both delegates are equal.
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
    [InlineData("4.20.1", "4.20.1")]
    [InlineData("build 4.20, revision 7", "4.20")]
    [InlineData("none", "none")]
    public void The_version_of_a_module_is_the_number_in_its_response(string said, string version)
    {
        _phone.Register("modules.engine.EnginePlugin", new Module(said));
        Assert.Equal(version, KivoDispatcher.ModuleVersion);
    }

    private sealed class Module(string version) : Engine.NativePlugin
    {
        public string GetModuleVersion() => version;
    }
}
