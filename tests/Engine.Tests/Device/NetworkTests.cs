namespace KivoChess.Engine.Tests.Device;

public class NetworkTests
{
    [Theory]
    [InlineData(null, "http://127.0.0.1:5080", Reachability.Local)]
    [InlineData(null, "http://localhost/", Reachability.Local)]
    [InlineData(Reachability.None, "http://127.0.0.1:5080", Reachability.None)]
    [InlineData(Reachability.Carrier, "https://chess.example", Reachability.Carrier)]
    public void A_service_on_this_machine_needs_no_network_unless_the_options_say_otherwise(
        Reachability? known,
        string service,
        Reachability expected
    ) => Assert.Equal(expected, new Network(known) { Service = new(service) }.Reachability);
}
